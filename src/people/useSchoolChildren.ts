import type {Child} from '#/core/partnerRecords'
import {useRead} from '#/ui/reading'
import {hasSchool, schoolChildren} from './connectedSchool'

const none: Record<string, Child | undefined> = {}

/** All children of the connected school by id; none while it doesn't answer, and where there is none. */
export function useSchoolChildren() {
  const {value = none} = useRead(async () => ((await hasSchool()) ? schoolChildren() : none), [])
  return value
}
