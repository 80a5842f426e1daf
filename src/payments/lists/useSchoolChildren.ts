import type {Child} from '#/core/partnerRecords'
import {hasSchool, schoolChildren} from '#/people/connectedSchool'
import {useRead} from '#/ui/reading'

const none: Record<string, Child | undefined> = {}

/** All children of the connected school by id; none while it doesn't answer, and where there is none. */
export function useSchoolChildren() {
  const {value = none} = useRead(async () => ((await hasSchool()) ? schoolChildren() : none), [])
  return value
}
