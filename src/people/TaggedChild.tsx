import {ChildCard} from '#/ui/ChildCard'
import {PersonSkeleton} from '#/ui/PersonSkeleton'
import type {useTaggedChild} from './useTaggedChild'

type Props = {tagged: ReturnType<typeof useTaggedChild>; onPress?: () => void}

/** What `useTaggedChild` found: nothing where there is no such child. */
export function TaggedChild({tagged: {child, classrooms, isLoading}, onPress}: Props) {
  if (isLoading) return <PersonSkeleton />
  return child ? <ChildCard child={child} classrooms={classrooms} onPress={onPress} unstyledContainer /> : null
}
