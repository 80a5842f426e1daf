import type {Member} from '#/core/records'
import type {Write} from '../database/tree.ts'
import type {Json, Records} from './contract.ts'
import {read} from './rights.ts'

const onCard = ['firstName', 'lastName', 'type', 'groups', 'privileges']

/** What all members of an app may know of each other. `isMember` keeps the card of somebody who hasn't said their name. */
const cardOf = (member: Member | null) =>
  member?.email
    ? {isMember: true, ...Object.fromEntries(onCard.map(field => [field, Reflect.get(member, field) ?? null]))}
    : null

/** In the very step that changes members, their cards change too. */
export function renewCards(records: Records, writes: Pick<Write, 'keys'>[]) {
  const changes: Record<string, Json> = {}
  for (const {keys} of writes) {
    const [top, appID, part, uid, field] = keys
    if (top !== 'apps' || part !== 'users' || !uid || (field && field !== 'email' && !onCard.includes(field))) continue
    changes[`/memberCards/${appID}/${uid}`] = cardOf(read<Member>(records, `/apps/${appID}/users/${uid}`))
  }
  if (Object.keys(changes).length > 0) records.update(changes)
}

/** For apps whose members came before there were cards. */
export function makeMissingCards(records: Records) {
  const older = Object.keys(records.get('/appsMetadata') ?? {}).filter(appID => !records.get(`/memberCards/${appID}`))
  const membersOf = (appID: string) => Object.keys(records.get(`/apps/${appID}/users`) ?? {})
  renewCards(
    records,
    older.flatMap(appID => membersOf(appID).map(uid => ({keys: ['apps', appID, 'users', uid]}))),
  )
}
