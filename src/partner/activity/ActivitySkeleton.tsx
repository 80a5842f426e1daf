import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {Skeleton} from '#/ui/Skeleton'

/** Shown while a classroom's post is loading. */
export const ActivitySkeleton = ({style}: {style?: StyleProp<ViewStyle>}) => (
  <View role="progressbar" accessibilityLabel="Loading" style={[styles.card, style]}>
    <Skeleton width="100%" height={160} radius={8} />
    <View style={styles.line}>
      <Skeleton width="35%" height={14} />
      <Skeleton width="25%" height={14} />
    </View>
    <Skeleton width="100%" height={10} />
    <Skeleton width="100%" height={10} />
    <Skeleton width="60%" height={10} />
  </View>
)

const styles = StyleSheet.create({
  card: {gap: 10, marginBottom: 14, padding: 14, borderRadius: 12, backgroundColor: 'white'},
  line: {flexDirection: 'row', justifyContent: 'space-between'},
})
