import {StyleSheet, View} from 'react-native'
import {ChildCard} from '#/ui/ChildCard'
import {Skeleton} from '#/ui/Skeleton'
import type {useTaggedChild} from './useTaggedChild'

type Props = {tagged: ReturnType<typeof useTaggedChild>; onPress?: () => void}

/** What `useTaggedChild` found: nothing where there is no such child. */
export function TaggedChild({tagged: {child, classrooms, isLoading}, onPress}: Props) {
  if (child && !isLoading)
    return <ChildCard child={child} classrooms={classrooms} onPress={onPress} unstyledContainer />
  if (!isLoading) return null
  return (
    <View style={styles.row} accessibilityLabel="Loading">
      <Skeleton width={40} height={40} />
      <View style={styles.lines}>
        <Skeleton width="50%" height={14} />
        <Skeleton width="30%" height={10} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  lines: {flex: 1, gap: 8},
})
