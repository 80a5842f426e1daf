import {type Call, Refusal} from './contract.ts'

const mostTries = 8
const pause = 10 * 60_000

const misses = new Map<string, {count: number; until: number}>()

/** Slows down guessing: after some wrong tries for one secret, an address has to wait. */
export function guess<Found>(call: Call, secret: string, look: () => Found): Found {
  const now = call.now().getTime()
  for (const [key, {until}] of misses) if (until <= now) misses.delete(key)

  const key = `${call.address} ${secret}`
  const count = misses.get(key)?.count ?? 0
  if (count >= mostTries) throw new Refusal('Too many wrong tries. Please wait ten minutes and try again.')
  const found = look()
  if (found) misses.delete(key)
  else misses.set(key, {count: count + 1, until: now + pause})
  return found
}
