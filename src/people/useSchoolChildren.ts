import type {Child} from '#/core/partnerRecords'
import {useRead} from '#/ui/reading'
import {isSchoolEnabledAndConnected, schoolChildren} from './connectedSchool'

const none: Record<string, Child | undefined> = {}

/**
 * All children of the connected school by ID. Undefined while they are loading. Empty if no school is connected, or if
 * reading fails.
 */
export function useSchoolChildren() {
  const {value = none, isLoading} = useRead(
    async () => ((await isSchoolEnabledAndConnected()) ? schoolChildren() : none),
    [],
  )
  return isLoading ? undefined : value
}
