import type {Member} from '#/core/records'
import type {Write} from '../database/tree.ts'
import {type Changes, type Json, type Records, read} from '../records.ts'
import {adminOnlyFields} from './access/members.ts'
import {changedMembers} from './privileges.ts'

/*
 * Only members themselves may read their whole record, since it contains their inbox. Others read these copies:
 * - `memberCards`: what members may know about each other;
 * - `memberRecords`: also contact data and the customer id, for admins who manage members or payments;
 * - `memberDetails`: the admins' notes, and all other fields except the inbox, for admins who manage members.
 */

const cardPath = (appID: string, uid: string) => `/memberCards/${appID}/${uid}`
const recordPath = (appID: string, uid: string) => `/memberRecords/${appID}/${uid}`
export const detailsPath = (appID: string, uid: string) => `/memberDetails/${appID}/${uid}`

/** Names of the fields that only admins may see. */
export const adminOnlyFieldNames = Object.keys(adminOnlyFields) as (keyof typeof adminOnlyFields)[]

/** An invitation without the fields that only admins may see. */
export const withoutAdminFields = <Invitation extends Member>(invitation: Invitation): Invitation => ({
  ...invitation,
  ...Object.fromEntries(adminOnlyFieldNames.map(field => [field, undefined])),
})

/**
 * The fields on which a member's card depends. The card doesn't contain the e-mail address, but members without an
 * address have no card.
 */
const cardFields = ['email', 'firstName', 'lastName', 'type', 'groups', 'privileges']

const memberRecordFields = [
  ...cardFields,
  'phoneNumber',
  'createdAtTimestamp',
  'commerce',
  // Identify a child's parents.
  'wfIDs',
  // Show whether push notifications reach the member. Admins who manage payments see that, too.
  'devices',
  'pushToken',
]
/** Each field is copied either to `memberRecords` or to `memberDetails`. Some fields are also on the card. */
const copyPathFor = (field: string) => (memberRecordFields.includes(field) ? recordPath : detailsPath)

/** The database deletes empty records. So the card of a member without a name contains at least `isMember`. */
const cardOf = ({email, firstName, lastName, type, groups, privileges}: Member) =>
  email ? withoutUndefined({isMember: true, firstName, lastName, type, groups, privileges}) : null

/** Removes fields without a value. */
const withoutUndefined = (record: object) => JSON.parse(JSON.stringify(record)) as Json

/** Updates the copies in the same transaction that changes a member's record. */
export function updateMemberCopies(records: Records, writes: Pick<Write, 'keys'>[]) {
  const changes: Changes = {}
  for (const {appID, uid, below} of changedMembers(writes)) {
    // Of `notifications`, only the preferences are copied, even if all of it was written. The rest is the inbox.
    const [field, setting = 'preferences', ...more] = below
    const isInInbox = field === 'notifications' && setting !== 'preferences'
    if (isInInbox || adminOnlyFieldNames.some(name => name === field)) continue
    const memberPath = `/apps/${appID}/users/${uid}`
    const card = cardPath(appID, uid)
    const isOnCard = !field || cardFields.includes(field)
    // Reads the whole record only if the card depends on the changed field, since a record can be large.
    const member = isOnCard ? read<Member>(records, memberPath) : null
    if (isOnCard && !(card in changes)) changes[card] = member && cardOf(member)
    if (field) {
      const path = field === 'notifications' ? [field, setting, ...more] : below
      changes[[copyPathFor(field)(appID, uid), ...path].join('/')] = records.get([memberPath, ...path].join('/'))
    } else {
      const {notifications, ...record} = member ?? {}
      const {preferences} = notifications ?? {}
      // The admins' notes aren't in the member's own record, so they are taken from the previous copies. Older versions
      // stored them in `memberRecords`.
      const adminValues = {
        ...read<object>(records, recordPath(appID, uid)),
        ...read<object>(records, detailsPath(appID, uid)),
      }
      const adminEntries = adminOnlyFieldNames.map(name => [name, (adminValues as Member)[name]] as const)
      const fields = Object.entries({...record, ...Object.fromEntries(adminEntries), notifications: {preferences}})
      for (const copyPath of [recordPath, detailsPath]) {
        const copy = Object.fromEntries(fields.filter(([name]) => copyPathFor(name) === copyPath))
        changes[copyPath(appID, uid)] = member && withoutUndefined(copy)
      }
    }
  }
  if (Object.keys(changes).length > 0) records.update(changes)
}

/** Creates the copies for all members. Seeds and the data of older servers lack them. */
export function createMemberCopies(records: Records) {
  const writes = Object.keys(records.get('/appsMetadata') ?? {}).flatMap(appID =>
    Object.keys(records.get(`/apps/${appID}/users`) ?? {}).map(uid => ({keys: ['apps', appID, 'users', uid]})),
  )
  updateMemberCopies(records, writes)
}
