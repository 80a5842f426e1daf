import {Refusal} from '../records.ts'
import type {Call} from './contract.ts'

/*
 * Rate limits. Accounts are counted by their uid, so that nobody uses up the limit of somebody else. Visitors share one with
 * everybody behind their network address, since a script can make up everything else that they send.
 */

type Visitor = Pick<Call, 'now' | 'address' | 'device'>

const period = 10 * 60_000
/** Wrong tries per device, and per network address: that of a whole school, or of a script that makes up devices. */
const mostWrong = {device: 8, address: 200}

const longestSecret = 1000

const counts = new Map<string, {count: number; until: number}>()

/** How often this has happened in the current period, and a function that counts it once more. */
function counter({now}: Pick<Call, 'now'>, key: string) {
  const time = now().getTime()
  // The oldest come first, unless the clock was set.
  for (const [old, {until}] of counts) {
    if (until > time) break
    counts.delete(old)
  }
  const known = counts.get(key)
  const {count, until} = known && known.until > time ? known : {count: 0, until: time + period}
  return {count, add: () => counts.set(key, {count: count + 1, until})}
}

/** Slows down guessing at a secret that people have chosen. */
export function guess<Found>(visitor: Visitor, secret: string, look: () => Found): Found {
  // It is kept for a while, and may hold an address that a visitor made up.
  const tried = `${secret.slice(0, longestSecret)} ${visitor.address}`
  const address = counter(visitor, tried)
  const device = visitor.device ? counter(visitor, `${tried} ${visitor.device}`) : null
  if (address.count >= mostWrong.address || (device && device.count >= mostWrong.device)) {
    throw new Refusal('Too many wrong tries. Please wait ten minutes and try again.')
  }
  const found = look()
  if (!found) for (const each of [address, device]) each?.add()
  return found
}

/** Counts an action, unless its limit is reached. `key` names the action and its sender. */
export function isWithin(world: Pick<Call, 'now'>, key: string, most: number) {
  const {count, add} = counter(world, key)
  if (count >= most) return false
  add()
  return true
}

/** Refuses what comes too often from one network address. */
export function limit(visitor: Visitor, what: string, most: number) {
  if (!isWithin(visitor, `${what} ${visitor.address}`, most)) {
    throw new Refusal('That was a lot at once. Please wait ten minutes and try again.')
  }
}

/** Emails from one sender to one person who hasn't joined, in one period. */
const mostToOnePerson = 10

/** Whether the sender can write to somebody who hasn't joined. Counts the email. */
export const mayWriteTo = (world: Pick<Call, 'now'>, sender: string, email: string) =>
  isWithin(world, `emails of ${sender} to ${email.toLowerCase()}`, mostToOnePerson)
