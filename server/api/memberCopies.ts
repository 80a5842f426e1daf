import type {Member} from '#/core/records'
import type {Write} from '../database/tree.ts'
import {type Changes, type Json, type Records, read} from '../records.ts'
import {adminOnlyFields} from './access/members.ts'
import {membersIn} from './privileges.ts'

/*
 * Nobody else may read a member's record, since it contains their inbox. Others read these copies:
 * - `memberCards`: what members may know about each other;
 * - `memberRecords`: also contact data and who pays, for admins who manage payments;
 * - `memberDetails`: all other answers and the admins' notes, for admins who manage members.
 */

const cardAt = (appID: string, uid: string) => `/memberCards/${appID}/${uid}`
const recordAt = (appID: string, uid: string) => `/memberRecords/${appID}/${uid}`
export const detailsAt = (appID: string, uid: string) => `/memberDetails/${appID}/${uid}`

export const adminFields = Object.keys(adminOnlyFields) as (keyof typeof adminOnlyFields)[]

/** An invitation without the fields that only admins may see. */
export const withoutAdminFields = <Invitation extends Member>(invitation: Invitation): Invitation => ({
  ...invitation,
  ...Object.fromEntries(adminFields.map(field => [field, undefined])),
})

const onCards = ['email', 'firstName', 'lastName', 'type', 'groups', 'privileges']

const forPayments = [
  ...onCards,
  'phoneNumber',
  'createdAtTimestamp',
  'commerce',
  // Identify a child's parents.
  'wfIDs',
  // Show whether a message about an invoice can be sent to a phone.
  'devices',
  'pushToken',
]
const copyAt = (field: string) => (forPayments.includes(field) ? recordAt : detailsAt)

/** `isMember` keeps the card of a member without a name from being empty, which would delete it. */
const cardOf = ({email, firstName, lastName, type, groups, privileges}: Member) =>
  email ? stored({isMember: true, firstName, lastName, type, groups, privileges}) : null

/** Removes fields without a value. */
const stored = (record: object) => JSON.parse(JSON.stringify(record)) as Json

/** Updates the copies in the same transaction that changes a member's record. */
export function copyMembers(records: Records, writes: Pick<Write, 'keys'>[]) {
  const changes: Changes = {}
  for (const {appID, uid, below} of membersIn(writes)) {
    const [field, setting = 'preferences', ...more] = below
    const isOfInbox = field === 'notifications' && setting !== 'preferences'
    if (isOfInbox || adminFields.some(name => name === field)) continue
    const own = `/apps/${appID}/users/${uid}`
    const card = cardAt(appID, uid)
    const isOnCard = !field || onCards.includes(field)
    // Reads the whole record only if the card depends on the changed field, since a record can be large.
    const member = isOnCard ? read<Member>(records, own) : null
    if (isOnCard && !(card in changes)) changes[card] = member && cardOf(member)
    if (field) {
      const place = field === 'notifications' ? [field, setting, ...more] : below
      changes[[copyAt(field)(appID, uid), ...place].join('/')] = records.get([own, ...place].join('/'))
    } else {
      const {notifications, ...record} = member ?? {}
      const {preferences} = notifications ?? {}
      // Older versions stored the admins' notes in `memberRecords`.
      const noted = {...read<object>(records, recordAt(appID, uid)), ...read<object>(records, detailsAt(appID, uid))}
      const kept = adminFields.map(name => [name, (noted as Member)[name]] as const)
      const fields = Object.entries({...record, ...Object.fromEntries(kept), notifications: {preferences}})
      for (const at of [recordAt, detailsAt]) {
        const copied = Object.fromEntries(fields.filter(([name]) => copyAt(name) === at))
        changes[at(appID, uid)] = member && stored(copied)
      }
    }
  }
  if (Object.keys(changes).length > 0) records.update(changes)
}

/** Creates the copies for the data of a seed or of an older server, which has none. */
export function copyAllMembers(records: Records) {
  const places = Object.keys(records.get('/appsMetadata') ?? {}).flatMap(appID =>
    Object.keys(records.get(`/apps/${appID}/users`) ?? {}).map(uid => ({keys: ['apps', appID, 'users', uid]})),
  )
  copyMembers(records, places)
}
