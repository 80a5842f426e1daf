import type {Records} from '../api/contract.ts'
import {schoolOf} from '../api/partner/connection.ts'
import {fullName} from '../wrenfield/school.ts'
import type {Notes} from './store.ts'

/** The child at the app's school that something is paid for. */
function childOf(records: Records, appID: string, {wfChildID}: Notes = {}) {
  const school = wfChildID && schoolOf(records, appID)
  return school && school.platform === 'accepted' ? school.one('children', Number(wfChildID)) : undefined
}

export function childName(records: Records, appID: string, notes?: Notes) {
  const child = childOf(records, appID, notes)
  return child && fullName(child)
}

/** "Picture Day for Ivy": families with several children get the same bill for each. */
export function namingChild(records: Records, appID: string, notes: Notes | undefined, what: string) {
  const child = childOf(records, appID, notes)
  return child ? `${what} for ${child.first_name}` : what
}
