import {StyleSheet, View} from 'react-native'
import {Skeleton} from './Skeleton'

/** Skeleton for a person's photo and name. */
export const PersonSkeleton = () => (
  <View aria-busy accessibilityLabel="Loading" style={styles.row}>
    <Skeleton width={40} height={40} />
    <View style={styles.lines}>
      <Skeleton width="50%" height={14} />
      <Skeleton width="30%" height={10} />
    </View>
  </View>
)

const styles = StyleSheet.create({
  row: {width: '100%', flexDirection: 'row', alignItems: 'center', gap: 12},
  lines: {flex: 1, gap: 8},
})
