import type {Member} from '#/core/records'
import type {Write} from '../database/tree.ts'
import type {Json, Records} from './contract.ts'
import {noteAt} from './notes.ts'
import {read} from './rights.ts'

/*
 * A member's record holds their inbox, so nobody else reads it. From these copies, members know each other by their cards,
 * and whoever manages members or payments knows all but the inbox, and what is noted about them.
 */

/** `isMember` keeps the card of somebody who hasn't said their name. */
const cardOf = ({email, firstName, lastName, type, groups, privileges}: Member) =>
  email ? stored({isMember: true, firstName, lastName, type, groups, privileges}) : null

const withoutInbox = ({notifications, ...record}: Member, internalAdminNote: string | null) =>
  stored({...record, internalAdminNote, notifications: {preferences: notifications?.preferences}})

/** Fields without a value are left out. */
const stored = (record: object) => JSON.parse(JSON.stringify(record)) as Json

/** In the very step that changes members, their copies change too. */
export function copyMembers(records: Records, writes: Pick<Write, 'keys'>[]) {
  const changes: Record<string, Json> = {}
  for (const {keys} of writes) {
    const [top, appID = '', part, uid, field, setting = 'preferences'] =
      keys[0] === 'memberNotes' ? ['apps', keys[1], 'users', keys[2]] : keys
    const isOfInbox = field === 'notifications' && setting !== 'preferences'
    // Whoever signs up writes many fields at once.
    const isCopied = `/memberCards/${appID}/${uid}` in changes
    if (top !== 'apps' || part !== 'users' || !uid || isOfInbox || isCopied) continue
    const member = read<Member>(records, `/apps/${appID}/users/${uid}`)
    changes[`/memberCards/${appID}/${uid}`] = member && cardOf(member)
    changes[`/memberRecords/${appID}/${uid}`] = member && withoutInbox(member, read(records, noteAt(appID, uid)))
  }
  if (Object.keys(changes).length > 0) records.update(changes)
}

/** For apps whose members came before there were copies. */
export function copyOlderMembers(records: Records) {
  const appIDs = Object.keys(records.get('/appsMetadata') ?? {}).filter(
    appID => !records.get(`/memberRecords/${appID}`),
  )
  const placesIn = (appID: string) =>
    Object.keys(records.get(`/apps/${appID}/users`) ?? {}).map(uid => ({keys: ['apps', appID, 'users', uid]}))
  copyMembers(records, appIDs.flatMap(placesIn))
}
