import {hash} from 'node:crypto'
import {RefusedError} from '../records.ts'
import type {Call} from './contract.ts'

/*
 * Rate limits. E-mails to people who haven't joined are counted by the sender's uid, so that nobody can use up somebody
 * else's limit. What visitors can do, too, is counted by IP address, since a script can make up everything else that it
 * sends.
 */

type Client = Pick<Call, 'now' | 'ip' | 'device'>

const windowLength = 10 * 60_000
/**
 * Wrong guesses per device, and different ones per IP address. The second limit stops scripts that make up device ids.
 * It is higher, since a whole school may share an address, and ignores repetitions, since everybody there may have been
 * given the same wrong passcode.
 */
const maxWrongGuesses = {device: 8, ip: 200}

/** For people whose network is blocked because of somebody else there. */
const blockedNetworkHint = 'Please use another one, such as mobile data, or wait ten minutes.'

const counts = new Map<string, {count: number; until: number}>()

/** How often this has happened in the current period, and a function that counts it once more. */
function counter({now}: Pick<Call, 'now'>, action: string) {
  const time = now().getTime()
  // Visitors can make up any number of long texts, so only their hashes are kept.
  const key = hash('sha256', action, 'base64url')
  // The oldest entries come first, unless the clock was changed.
  for (const [oldKey, {until}] of counts) {
    if (until > time) break
    counts.delete(oldKey)
  }
  const stored = counts.get(key)
  const {count, until} = stored && stored.until > time ? stored : {count: 0, until: time + windowLength}
  return {count, add: () => counts.set(key, {count: count + 1, until})}
}

/** Limits wrong guesses of a passcode or password. `secret` says which one, and `check` checks what was typed. */
export function limitGuesses<Found>(client: Client, secret: string, guess: string, check: () => Found): Found {
  const key = `${secret} ${client.ip}`
  const byIP = counter(client, key)
  const byDevice = client.device ? counter(client, `${key} ${client.device}`) : null
  if (byDevice && byDevice.count >= maxWrongGuesses.device) {
    throw new RefusedError('Too many wrong tries. Please wait ten minutes and try again.')
  }
  if (byIP.count >= maxWrongGuesses.ip) {
    throw new RefusedError(`Too many wrong tries in your network. ${blockedNetworkHint}`)
  }
  const found = check()
  if (!found) {
    byDevice?.add()
    // A line break, which device ids can't contain, keeps these keys apart from those of devices.
    if (isWithinRateLimit(client, `${key}\n${guess}`, 1)) byIP.add()
  }
  return found
}

/**
 * Counts an action and returns true, or returns false if its limit is reached. `key` contains the action and its
 * sender.
 */
export function isWithinRateLimit(clock: Pick<Call, 'now'>, key: string, max: number) {
  const {count, add} = counter(clock, key)
  if (count >= max) return false
  add()
  return true
}

/** Refuses an action that comes too often from one IP address. */
export function rateLimit(client: Client, action: string, max: number) {
  if (!isWithinRateLimit(client, `${action} ${client.ip}`, max)) {
    throw new RefusedError(`That was a lot at once from your network. ${blockedNetworkHint}`)
  }
}

/** E-mails per period from one sender to one person who hasn't joined. Enough for a day's notifications at once. */
export const maxEmailsToOnePerson = 30

/** Whether the sender may send another e-mail to somebody who hasn't joined. Counts the e-mail. */
export const isWithinEmailLimit = (clock: Pick<Call, 'now'>, sender: string, email: string) =>
  isWithinRateLimit(clock, `emails of ${sender} to ${email.toLowerCase()}`, maxEmailsToOnePerson)
