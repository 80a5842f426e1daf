import {Refusal} from '../records.ts'
import type {Call} from './contract.ts'

/** Who tries, and when. */
type Try = Pick<Call, 'now' | 'address' | 'device'>

const pause = 10 * 60_000
/** Wrong codes of a device, and of all behind one network address: a whole school, or somebody who invents devices. */
const mostWrong = {device: 8, address: 200}

const longestSecret = 1000

const counts = new Map<string, {count: number; until: number}>()

/** How often this happened in the last ten minutes, and what counts it further. */
function counter(call: Try, key: string) {
  const now = call.now().getTime()
  // The oldest come first, unless the clock was set.
  for (const [old, {until}] of counts) {
    if (until > now) break
    counts.delete(old)
  }
  const known = counts.get(key)
  const {count, until} = known && known.until > now ? known : {count: 0, until: now + pause}
  return {count, add: (times = 1) => counts.set(key, {count: count + times, until})}
}

/** Slows down guessing at one secret. */
export function guess<Found>(call: Try, secret: string, look: () => Found): Found {
  // It is kept for a while, and may hold an address that a visitor made up.
  const tried = `${secret.slice(0, longestSecret)} ${call.address}`
  const address = counter(call, tried)
  const device = call.device ? counter(call, `${tried} ${call.device}`) : null
  if (address.count >= mostWrong.address || (device && device.count >= mostWrong.device)) {
    throw new Refusal('Too many wrong tries. Please wait ten minutes and try again.')
  }
  const found = look()
  if (!found) for (const each of [address, device]) each?.add()
  return found
}

/** Whether this doesn't happen too often yet: then it counts. */
export function isWithin(call: Try, what: string, most: number, times = 1) {
  const {count, add} = counter(call, `${what} ${call.address}`)
  if (count + times > most) return false
  add(times)
  return true
}

/** Refuses what somebody does too often whom nobody knows. */
export function limit(call: Try, what: string, most: number, times = 1) {
  if (!isWithin(call, what, most, times)) {
    throw new Refusal('That was a lot at once. Please wait ten minutes and try again.')
  }
}
