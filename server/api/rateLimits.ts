import {hash} from 'node:crypto'
import {RefusedError} from '../records.ts'
import type {Call} from './contract.ts'

/*
 * Rate limits. The counts are kept in memory.
 * - E-mails to people who might not want them are counted by sender, so that nobody can use up somebody else's limit.
 * - Actions that need no account are counted by IP address, since a script can make up everything else that it sends.
 */

type Server = Pick<Call, 'now' | 'records'>
type Client = Server & Pick<Call, 'ip' | 'device'>

/** All limits apply to ten minutes, in ms. */
const windowLength = 10 * 60_000
/**
 * Maximum numbers of wrong guesses:
 * - per device
 * - per IP address, to stop scripts that make up device ids. This limit is higher, because a whole school may share an
 *   address. Equal guesses count as one, because the whole school may have been given the same wrong passcode.
 */
const maxWrongGuesses = {device: 8, ip: 200}

/** Advice for people whose network is blocked because of somebody else there. */
const blockedNetworkHint = 'Please use another one, such as mobile data, or wait ten minutes.'

/** How often each action has happened since `start`, by server. After ten minutes, all counts start again together. */
const windows = new WeakMap<Server['records'], {start: number; counts: Map<string, number>}>()

function currentCounts({now, records}: Server) {
  const time = now().getTime()
  const current = windows.get(records)
  // The difference is negative if the clock was set back.
  if (current && Math.abs(time - current.start) < windowLength) return current.counts
  const counts = new Map<string, number>()
  windows.set(records, {start: time, counts})
  return counts
}

/** The current count of an action, and a function that counts it once more. */
function counter(server: Server, action: string) {
  const counts = currentCounts(server)
  // Visitors can send any number of long texts, so only their hashes are kept in memory.
  const key = hash('sha256', action, 'base64url')
  const count = counts.get(key) ?? 0
  return {count, add: () => counts.set(key, count + 1)}
}

/**
 * Limits wrong guesses of a passcode or password. `secret` is the name of the passcode or password, not its value.
 * `check` returns a falsy value if the guess is wrong.
 */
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
    // Equal guesses from one IP address count as one. The key of a guess contains a line break, which device ids can't
    // contain. So it never equals the key of a device.
    if (countIfWithinRateLimit(client, `${key}\n${guess}`, 1)) byIP.add()
  }
  return found
}

/** Whether an action is within its limit. If so, it is counted. `key` names the action and the person or address. */
export function countIfWithinRateLimit(server: Server, key: string, max: number) {
  const {count, add} = counter(server, key)
  if (count >= max) return false
  add()
  return true
}

/** New apps per IP address. Creating one requires no account, so a script could otherwise fill the directory. */
const maxNewApps = 50

export function limitNewApps(client: Client) {
  if (!countIfWithinRateLimit(client, `new apps from ${client.ip}`, maxNewApps)) {
    throw new RefusedError(`That was a lot at once from your network. ${blockedNetworkHint}`)
  }
}

/** E-mails from one sender to one person. Enough for a day's notifications at once. */
export const maxEmailsToOnePerson = 30

/**
 * Whether the sender may send one more e-mail to a person who hasn't joined. If so, it is counted.
 */
export const countEmailIfWithinLimit = (server: Server, sender: string, email: string) =>
  countIfWithinRateLimit(server, `emails of ${sender} to ${email.toLowerCase()}`, maxEmailsToOnePerson)

/** Automatic e-mails to one person, such as after a sign-in. Anybody can cause them by naming that person's address. */
const maxAutomaticEmails = 5

export function limitAutomaticEmails(server: Server, sender: string, email: string) {
  if (!countIfWithinRateLimit(server, `automatic emails of ${sender} to ${email.toLowerCase()}`, maxAutomaticEmails)) {
    throw new RefusedError('We have sent you a lot of emails. Please open the last one, or wait ten minutes.')
  }
}
