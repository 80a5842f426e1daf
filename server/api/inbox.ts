import type {Member, PushSubject} from '#/core/records'
import {type Changes, type Json, type Records, read, readAll} from '../records.ts'
import type {World} from './contract.ts'
import {isStaff, memberOf} from './rights.ts'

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

export type Addresses = {accounts: {byID(uid: string): {email: string} | null}}

/** Where mails and bills go: what a member's record says is an older copy, or was somebody else's. */
export const addressOf = ({accounts}: Addresses, uid: string) => accounts.byID(uid)?.email ?? ''

type Devices = NonNullable<Member['devices']>
type Phone = {uid: string; at?: number; isSignedOut?: true}

/**
 * Shows a message on the phones of these members, unless they don't want that. Anybody can list a phone in their record: whose
 * messages it shows, it says itself, and once more after each change of the password or address.
 */
export function push({records, accounts, send}: World, uids: string[], title: string, body: string, data: PushSubject) {
  const appID = data.databaseAppID
  const phones = readAll<Phone>(records, '/pushTokens')
  for (const uid of uids) {
    const member = read<Member>(records, `/apps/${appID}/users/${uid}`)
    if (member?.notifications?.preferences?.receivePushNotifications === false) continue
    // Staff hear of questions in apps that they haven't joined, on the phones that they use elsewhere.
    const apps = member?.email ? [appID] : isStaff(uid) ? Object.keys(records.get('/appsMetadata') ?? {}) : []
    const devices = apps.flatMap(id => Object.values(read<Devices>(records, `/apps/${id}/users/${uid}/devices`) ?? {}))
    // Whoever has deleted their account still stands in the list of members.
    const {validSince = Infinity} = accounts.byID(uid) ?? {}
    // Members write these in whatever form.
    for (const to of new Set(devices.flatMap(({pushToken}) => (typeof pushToken === 'string' ? pushToken : [])))) {
      const phone = phones[to.replace(/[.#$[\]/]/g, '-')]
      const isTheirs = phone?.uid === uid && !phone.isSignedOut && (phone.at ?? 0) >= validSince
      if (isTheirs) send({kind: 'push', to, title, body, uid, data})
    }
  }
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
