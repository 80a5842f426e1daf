import type {Member, PushData} from '#/core/records'
import {type Changes, type Json, type Records, read, readAll} from '../records.ts'
import type {ServerContext} from './contract.ts'
import {isStaff, memberOf} from './privileges.ts'

/** Combines several changes into one update: all of them are applied, or none. */
export const combineChanges = (changes: Changes[]): Changes => Object.assign({}, ...changes)

type Entry = {title: string; body: string | null; timestamp: string; [field: string]: Json}

export const inboxPath = (appID: string, uid: string) => `/apps/${appID}/users/${uid}/notifications`

/** The changes that add an entry to a member's inbox. */
export const newInboxEntry = (appID: string, uid: string, key: string, entry: Entry): Changes => ({
  [`${inboxPath(appID, uid)}/all/${key}`]: {...entry, unopened: true},
  [`${inboxPath(appID, uid)}/unopened`]: true,
})

/**
 * Whether this person can get messages in this app. Former members can't, since an inbox entry would create a partial
 * member record. Staff can, also in apps that they haven't joined.
 */
export const isMemberOrStaff = (records: Records, appID: string, uid: string) =>
  isStaff(uid) || memberOf(records, appID, uid) !== null

export type EmailLookup = {accounts: {byID(uid: string): {email: string} | null}}

/**
 * The e-mail address of an account, for e-mails and invoices. The copy in the member's record may be outdated, or
 * somebody else's address.
 */
export const emailOf = ({accounts}: EmailLookup, uid: string) => accounts.byID(uid)?.email ?? ''

type Devices = NonNullable<Member['devices']>
type Phone = {uid: string; at?: number; isSignedOut?: true}

/** Push services refuse messages of more than 4 KB. */
const maxPushLength = 1000

/**
 * Sends a push notification to the phones of these members, unless they have turned it off. A long text is cut off.
 *
 * Members can write any push token into their own record. So a phone counts only if it has registered itself for that
 * user in `/pushTokens`. It has to do so again after each change of the password or e-mail address.
 */
export function sendPush(
  {records, accounts, send}: ServerContext,
  uids: string[],
  title: string,
  text: string,
  data: PushData,
) {
  const appID = data.databaseAppID
  const body = beginning(text, maxPushLength)
  const phones = readAll<Phone>(records, '/pushTokens')
  for (const uid of uids) {
    const member = read<Member>(records, `/apps/${appID}/users/${uid}`)
    if (member?.notifications?.preferences?.receivePushNotifications === false) continue
    // Staff get messages from apps that they haven't joined, on the phones that they use in other apps.
    const apps = member?.email ? [appID] : isStaff(uid) ? Object.keys(records.get('/appsMetadata') ?? {}) : []
    const devices = apps.flatMap(id => Object.values(read<Devices>(records, `/apps/${id}/users/${uid}/devices`) ?? {}))
    // A deleted account may still be in the member list. `Infinity` excludes all of its phones.
    const {validSince = Infinity} = accounts.byID(uid) ?? {}
    // Members write these records themselves, so a token may be of any type.
    for (const to of new Set(devices.flatMap(({pushToken}) => (typeof pushToken === 'string' ? pushToken : [])))) {
      const phone = phones[to.replace(/[.#$[\]/]/g, '-')]
      const isTheirs = phone?.uid === uid && !phone.isSignedOut && (phone.at ?? 0) >= validSince
      if (isTheirs) send({kind: 'push', to, title, body, uid, data})
    }
  }
}

const characters = new Intl.Segmenter()

/** Cuts off a long text without splitting an emoji. */
export const beginning = (text: string, length: number) =>
  text.slice(0, characters.segment(text).containing(length)?.index)

/** Shortens a text to one line for lists. A line break becomes two spaces, as in the app. */
export function truncate(text: string, length: number) {
  const line = text.replaceAll('\n', '  ')
  return line.length > length ? `${beginning(line, length)}...` : line
}
