import type {Member} from '#/core/records'
import type {Write} from '../database/tree.ts'
import {type Changes, type Json, type Records, read} from '../records.ts'
import {forAdmins} from './access/members.ts'
import {membersIn} from './rights.ts'

/*
 * A member's record holds their inbox, so nobody else reads it. From these copies, members know each other by their cards.
 * Whoever manages payments knows who pays and how they are reached. What else people have answered and admins have noted
 * are details, for who manages members.
 */

const cardAt = (appID: string, uid: string) => `/memberCards/${appID}/${uid}`
const recordAt = (appID: string, uid: string) => `/memberRecords/${appID}/${uid}`
export const detailsAt = (appID: string, uid: string) => `/memberDetails/${appID}/${uid}`

export const adminFields = Object.keys(forAdmins) as (keyof typeof forAdmins)[]

/** What an admin has filled in for somebody, as far as it is for them. */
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
  // By these a child's parents are found.
  'wfIDs',
  // They tell whether a message about a bill shows on a phone.
  'devices',
  'pushToken',
]
const copyAt = (field: string) => (forPayments.includes(field) ? recordAt : detailsAt)

/** `isMember` keeps the card of somebody who hasn't said their name. */
const cardOf = ({email, firstName, lastName, type, groups, privileges}: Member) =>
  email ? stored({isMember: true, firstName, lastName, type, groups, privileges}) : null

/** Fields without a value are left out. */
const stored = (record: object) => JSON.parse(JSON.stringify(record)) as Json

/** In the very step that changes something about members, it changes in their copies too. */
export function copyMembers(records: Records, writes: Pick<Write, 'keys'>[]) {
  const changes: Changes = {}
  for (const {appID, uid, below} of membersIn(writes)) {
    const [field, setting = 'preferences', ...more] = below
    const isOfInbox = field === 'notifications' && setting !== 'preferences'
    if (isOfInbox || adminFields.some(name => name === field)) continue
    const own = `/apps/${appID}/users/${uid}`
    const card = cardAt(appID, uid)
    const isOnCard = !field || onCards.includes(field)
    // A record may hold much, and other fields don't hang on it.
    const member = isOnCard ? read<Member>(records, own) : null
    if (isOnCard && !(card in changes)) changes[card] = member && cardOf(member)
    if (field) {
      const place = field === 'notifications' ? [field, setting, ...more] : below
      changes[[copyAt(field)(appID, uid), ...place].join('/')] = records.get([own, ...place].join('/'))
    } else {
      const {notifications, ...record} = member ?? {}
      const {preferences} = notifications ?? {}
      // Older notes stand in the other copy.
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

/** Those of a seed, which come without copies, or of an older server. */
export function copyAllMembers(records: Records) {
  const places = Object.keys(records.get('/appsMetadata') ?? {}).flatMap(appID =>
    Object.keys(records.get(`/apps/${appID}/users`) ?? {}).map(uid => ({keys: ['apps', appID, 'users', uid]})),
  )
  copyMembers(records, places)
}
