import type {Member, PushSubject} from '#/core/records'
import type {Json, Records, World} from './contract.ts'
import {isStaff, memberOf, read} from './rights.ts'

export type Changes = Record<string, Json>

/** Several changes as one: all of them happen, or none. */
export const together = (changes: Changes[]): Changes => Object.assign({}, ...changes)

type Entry = {title: string; body: string | null; timestamp: string; [field: string]: Json}

export const inboxPath = (appID: string, uid: string) => `/apps/${appID}/users/${uid}/notifications`

/** What a new entry in somebody's inbox changes. */
export const arrival = (appID: string, uid: string, key: string, entry: Entry): Changes => ({
  [`${inboxPath(appID, uid)}/all/${key}`]: {...entry, unopened: true},
  [`${inboxPath(appID, uid)}/unopened`]: true,
})

/** Whoever has left gets nothing more: an entry would bring an empty member back. Staff answer without joining. */
export const canReceive = (records: Records, appID: string, uid: string) =>
  isStaff(uid) || memberOf(records, appID, uid) !== null

/** Shows a message on the phones of these members, unless they don't want that. */
export function push(world: World, uids: string[], title: string, body: string, data: PushSubject) {
  const {records, send} = world
  const appID = data.databaseAppID
  const users = phoneUsers(world)
  for (const uid of uids) {
    const member = read<Member>(records, `/apps/${appID}/users/${uid}`)
    if (member?.notifications?.preferences?.receivePushNotifications === false) continue
    // Staff hear of questions in apps that they haven't joined, on the phones that they use elsewhere.
    const tokens = member?.email
      ? Object.values(member.devices ?? {}).map(device => device.pushToken)
      : isStaff(uid)
        ? users.keys()
        : []
    for (const token of new Set(tokens)) {
      if (token && users.get(token)?.uid === uid) send({kind: 'push', to: token, title, body, uid, data})
    }
  }
}

/** Who used each phone last, in whatever app: a shared phone shows nobody else's messages. */
function phoneUsers({records, accounts, now}: World) {
  const latest = new Map<string, {uid: string; at: string}>()
  const phones = read<Record<string, {uid: string; at?: number; isSignedOut?: true}>>(records, '/pushTokens') ?? {}
  const apps = read<Record<string, {users?: Record<string, Member>}>>(records, '/apps') ?? {}
  for (const {users} of Object.values(apps)) {
    for (const [uid, member] of Object.entries(users ?? {})) {
      for (const {pushToken, lastUsedAtTimestamp: at = ''} of Object.values(member.devices ?? {})) {
        // Members write these themselves: nobody's odd record may keep messages from the others.
        if (!pushToken || typeof pushToken !== 'string' || typeof at !== 'string') continue
        // Anybody can copy a token. Whose it is, only the phone itself can say.
        const phone = phones[pushToken.replace(/[.#$[\]/]/g, '-')]
        if (phone && (phone.isSignedOut || phone.uid !== uid)) continue
        // Whoever knew the old password may still have a phone with this account's messages.
        if (phone?.at && phone.at < (accounts.byID(uid)?.validSince ?? 0)) continue
        const used = new Date(at) <= now() ? at : ''
        if (used >= (latest.get(pushToken)?.at ?? '')) latest.set(pushToken, {uid, at: used})
      }
    }
  }
  return latest
}

const characters = new Intl.Segmenter()

/** The beginning of a long text, without half an emoji at its end. */
export const beginning = (text: string, length: number) =>
  text.slice(0, characters.segment(text).containing(length)?.index)

/** One line for lists: breaks become blanks, and the rest is cut off. */
export function truncate(text: string, length: number) {
  const line = text.replaceAll('\n', '  ')
  return line.length > length ? `${beginning(line, length)}...` : line
}
