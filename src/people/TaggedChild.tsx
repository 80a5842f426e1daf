import {ChildCard} from '#/ui/ChildCard'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {PersonSkeleton} from '#/ui/PersonSkeleton'
import type {useTaggedChild} from './useTaggedChild'

type Props = {tagged: ReturnType<typeof useTaggedChild>; onPress?: () => void}

/** The child that a payment is for, as `useTaggedChild` returns it. Renders nothing if there is no such child. */
export function TaggedChild({tagged, onPress}: Props) {
  const {child, classrooms, isLoading, failure} = tagged
  if (isLoading) return <PersonSkeleton />
  if (!child && failure) return <LoadingOrErrorView wait={tagged} isInline />
  return child ? <ChildCard child={child} classrooms={classrooms} onPress={onPress} unstyledContainer /> : null
}
