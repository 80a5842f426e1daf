import type {Child} from '#/core/partnerRecords'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'
import {isSchoolConnected, schoolChildren} from './connectedSchool'

const none: Record<string, Child | undefined> = {}

/** All children of the connected school by id; none while it doesn't answer, and where there is none. */
export function useSchoolChildren() {
  const {value = none} = useRead(async () => {
    const isWanted = Rex.getConfig()?.wrenfieldIntegrationEnabled && (await isSchoolConnected())
    return isWanted ? schoolChildren() : none
  }, [])
  return value
}
