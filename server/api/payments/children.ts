import type {Records} from '../../records.ts'
import {schoolOf} from '../partner/connection.ts'
import type {BillingMetadata} from './processor.ts'

/**
 * Adds the child's name to a description, as in "Picture Day for Ivy". Families may get the same invoice for each of
 * their children.
 */
export function withChildName(records: Records, appID: string, {wfChildID}: BillingMetadata = {}, text: string) {
  const school = wfChildID && schoolOf(records, appID)
  // The platform may read a school's data only after it has accepted the school's invitation.
  const child = school && school.platform === 'accepted' && school.one('children', Number(wfChildID))
  return child ? `${text} for ${child.first_name}` : text
}
