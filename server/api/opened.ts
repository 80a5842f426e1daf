import type {Write} from '../database/tree.ts'
import type {Records, World} from './contract.ts'
import type {Changes} from './inbox.ts'
import {memberOf, read} from './rights.ts'

const day = 24 * 3600_000

type Opened = Record<string, {app?: number; types?: Record<string, number>; invitation?: Shown}>

/** The invitation whose code an account has shown, by its key, and the address that the account had then. */
export type Shown = {key: string; email: string}
export const shownBy = (appID: string, uid: string) => `/opened/${appID}/${uid}/invitation`

/**
 * Notes what a passcode or an invitation has opened for an account: the access rules look here when somebody joins a
 * private app or takes a locked account type. It holds for a day.
 */
export function openFor(
  {records, now}: World,
  appID: string,
  uid: string,
  {app, type}: {app?: true; type?: string | undefined},
) {
  const at = now().getTime()
  const changes: Changes = {}
  for (const [path, time] of timesIn(records, appID)) if (time < at - day) changes[path] = null
  if (app) changes[`/opened/${appID}/${uid}/app`] = at
  if (type) changes[`/opened/${appID}/${uid}/types/${type}`] = at
  records.update(changes)
}

function* timesIn(records: Records, appID: string): Generator<[path: string, time: number]> {
  for (const [uid, {app, types}] of Object.entries((records.get(`/opened/${appID}`) ?? {}) as Opened)) {
    const theirs = `/opened/${appID}/${uid}`
    if (app) yield [`${theirs}/app`, app]
    for (const [type, time] of Object.entries(types ?? {})) yield [`${theirs}/types/${type}`, time]
  }
}

/**
 * Whoever is removed needs a code again, and so does everybody who came with an old passcode, or with an invitation that
 * was taken back or corrected, and hasn't joined yet.
 */
export function closeDoors(records: Records, writes: Pick<Write, 'keys'>[]) {
  for (const {keys} of writes) {
    const [top, appID = '', part, place = '', below = '', field] = keys
    if (top !== 'apps') continue
    const opened = `/opened/${appID}`
    const close = (door: string, isTheirs = (_uid: string) => true) => {
      const uids = Object.keys(records.get(opened) ?? {}).filter(isTheirs)
      if (uids.length > 0) records.update(Object.fromEntries(uids.map(uid => [`${opened}/${uid}${door}`, null])))
    }
    // Only a removal takes the whole record. Whoever signs up writes parts of one, and isn't a member at once.
    if (part === 'users' && !below && !memberOf(records, appID, place)) records.update({[`${opened}/${place}`]: null})
    if (part === 'security') close(place === 'accountTypes' ? `/types/${below}` : '/app')
    if (part === 'userInvitations' && (field === undefined || field === 'email')) {
      close('', uid => read<Shown>(records, shownBy(appID, uid))?.key === below)
    }
  }
}
