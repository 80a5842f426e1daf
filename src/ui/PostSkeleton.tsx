import {StyleSheet, View} from 'react-native'
import {Skeleton} from './Skeleton'

/** Skeleton for a post, a product or a similar row. */
export const PostSkeleton = () => (
  <View role="progressbar" accessibilityLabel="Loading" style={styles.row}>
    <View style={{flex: 1}}>
      <Skeleton width="100%" height={48} />
    </View>
    <View style={styles.lines}>
      <Skeleton width="100%" height={10} />
      <Skeleton width="100%" height={10} />
      <Skeleton width="70%" height={10} />
    </View>
  </View>
)

const styles = StyleSheet.create({
  row: {
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    padding: 20,
    marginBottom: 10,
    backgroundColor: '#fff',
  },
  lines: {flex: 3, gap: 9, paddingHorizontal: 16},
})
