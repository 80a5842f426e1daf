import {getDatabaseAppID} from '#/core/currentApp'
import type {EndpointName, RequestTo} from '#/core/endpoints'
import type {Invitation} from '#/core/records'
import {linkedApp, linkedCode} from '#/device/pageURL'
import {apiPostAuthenticated, apiPostUnauthenticated, type Reply} from './cloud'
import {fetchDeviceID} from './devices'
import {getUser} from './signIn'

/** The server counts wrong codes per device, so that one device can't lock out everybody in the same building. */
async function withDevice() {
  const id = await fetchDeviceID().catch(() => null)
  return id ? {headers: {'X-Device-ID': id}} : {}
}

type Device = Awaited<ReturnType<typeof withDevice>>

/** A correct code that was entered before signing in or joining. It is kept in memory until the app ends. */
type EnteredCode = {
  appID: string
  endpoint: EndpointName
  send(device: Device): Promise<Reply>
  invitation?: Invitation
  /** The invitation code that unlocked a private app. */
  invitationCode?: string
  sentBy?: string
}

let typed: EnteredCode[] = []

function keep(code: EnteredCode) {
  const isSameDoor = ({appID, endpoint}: EnteredCode) => appID === code.appID && endpoint === code.endpoint
  typed = [...typed.filter(other => !isSameDoor(other)), code]
}

async function unlock<Door extends 'try-to-unlock-app' | 'try-to-unlock-accountType'>(
  endpoint: Door,
  code: RequestTo<Door> & {passcode: string},
) {
  const reply: Reply<{isInvitation?: true}> = await apiPostUnauthenticated(endpoint, code, await withDevice())
  if (reply.success) {
    const tell = (device: Device) => apiPostAuthenticated(endpoint, code, device)
    const invitationCode = reply.isInvitation && code.passcode
    keep({appID: code.databaseAppID, endpoint, send: tell, invitationCode})
  }
  return reply
}

export const tryToUnlockApp = (passcode: string) =>
  unlock('try-to-unlock-app', {databaseAppID: getDatabaseAppID(), passcode})

export const tryToUnlockAccountType = (accountType: string, passcode: string) =>
  unlock('try-to-unlock-accountType', {databaseAppID: getDatabaseAppID(), passcode, accountType})

export async function getUserFromInvitationCode(code: string) {
  const [appID, uid] = [getDatabaseAppID(), getUser()?.uid]
  const endpoint = 'get-user-from-invitation-code'
  const request = {databaseAppID: appID, code}
  const tell = (device: Device) => apiPostAuthenticated(endpoint, request, device)
  const device = await withDevice()
  const reply = await (uid ? tell(device) : apiPostUnauthenticated(endpoint, request, device))
  if (reply.user) keep({appID, endpoint, send: tell, invitation: reply.user, sentBy: uid})
  return reply
}

/**
 * Sends the entered codes again once the user has signed in: the database accepts only codes that the account itself
 * has shown. Without a response the following write is refused, and the next attempt sends them once more.
 */
export async function sendEnteredCodes() {
  const [appID, uid] = [getDatabaseAppID(), getUser()?.uid]
  const untold = typed.filter(code => code.appID === appID && code.sentBy !== uid)
  if (!uid || untold.length === 0) return
  const device = await withDevice()
  await Promise.allSettled(
    untold.map(async code => {
      const {success, message} = await code.send(device)
      if (success) code.sentBy = uid
      // The code is no longer valid. Sending it each time would count as guessing.
      else if (!message) typed = typed.filter(other => other !== code)
    }),
  )
}

/** Whether the user has entered a valid code for this passcode check. An invitation code passes all of them. */
export async function hasCodeFor(door: 'try-to-unlock-app' | 'try-to-unlock-accountType') {
  await sendEnteredCodes()
  return typed.some(
    ({appID, endpoint, invitation}) => appID === getDatabaseAppID() && (endpoint === door || invitation !== undefined),
  )
}

/** Makes the next attempt send all codes again: what they unlocked may be locked by now, as after a new passcode. */
export function resendEnteredCodes() {
  for (const code of typed) delete code.sentBy
}

/** The code from the link that opened this app, so that nobody needs to type it. */
export const mailedCode = () => (linkedApp === getDatabaseAppID() && linkedCode) || ''

/** The user's invitation code, from the mailed link or entered as the passcode of a private app: once is enough. */
export const knownInvitationCode = () =>
  mailedCode() || typed.find(code => code.appID === getDatabaseAppID() && code.invitationCode)?.invitationCode || ''

export function removeEnteredInvitation(key: string) {
  typed = typed.filter(({invitation}) => invitation?.invitationKey !== key)
}

/** The invitation whose code the signed-in user has entered for this app, perhaps before logging in. */
export function enteredInvitation() {
  const email = getUser()?.email?.toLowerCase()
  const isTheirs = ({appID, invitation}: EnteredCode) =>
    appID === getDatabaseAppID() && email !== undefined && invitation?.email?.toLowerCase() === email
  return typed.find(isTheirs)?.invitation
}
