import {getDatabaseAppID} from '#/core/currentApp'
import type {EndpointName, RequestTo} from '#/core/endpoints'
import type {Invitation} from '#/core/records'
import {askedApp, linkedCode} from '#/device/pageAddress'
import {apiPostAuthenticated, apiPostUnauthenticated, type Reply} from './cloud'
import {fetchDeviceID} from './devices'
import {getUser} from './signIn'

/** The server counts the wrong codes of each device, so that one can't lock out everybody in the same building. */
async function withDevice() {
  const id = await fetchDeviceID().catch(() => null)
  return id ? {headers: {'X-Device-ID': id}} : {}
}

type Device = Awaited<ReturnType<typeof withDevice>>

/** A code that was right, typed before anybody had signed in or joined. It stays until the program ends. */
type Typed = {
  appID: string
  endpoint: EndpointName
  tell(device: Device): Promise<Reply>
  invitation?: Invitation
  /** The invitation's code that opened a private app. */
  invitationCode?: string
  toldBy?: string
}

let typed: Typed[] = []

function keep(code: Typed) {
  const isSameDoor = ({appID, endpoint}: Typed) => appID === code.appID && endpoint === code.endpoint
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
    keep({appID: code.databaseAppID, endpoint, tell, invitationCode})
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
  if (reply.user) keep({appID, endpoint, tell, invitation: reply.user, toldBy: uid})
  return reply
}

/**
 * The database opens doors and gives rights only to an account that has shown the codes itself: what was typed before is
 * told again. Without an answer the write that follows is refused, and the next attempt tells it once more.
 */
export async function tellCodes() {
  const [appID, uid] = [getDatabaseAppID(), getUser()?.uid]
  const untold = typed.filter(code => code.appID === appID && code.toldBy !== uid)
  if (!uid || untold.length === 0) return
  const device = await withDevice()
  await Promise.allSettled(
    untold.map(async code => {
      const {success, message} = await code.tell(device)
      if (success) code.toldBy = uid
      // It isn't the right one any more. To tell it each time would count as guessing.
      else if (!message) typed = typed.filter(other => other !== code)
    }),
  )
}

/** Whether a code that was typed for this door still counts. That of an invitation opens them all. */
export async function holdsCodeFor(door: 'try-to-unlock-app' | 'try-to-unlock-accountType') {
  await tellCodes()
  return typed.some(
    ({appID, endpoint, invitation}) => appID === getDatabaseAppID() && (endpoint === door || invitation !== undefined),
  )
}

/** What a code has opened may be closed by now, as after a new passcode: the next attempt tells all of them again. */
export function tellCodesAgain() {
  for (const code of typed) delete code.toldBy
}

/** The code that came with the link to this app, so that nobody needs to type it. */
export const mailedCode = () => (askedApp === getDatabaseAppID() && linkedCode) || ''

/** The code of somebody's invitation, from the mail's link or typed at the door of a private app: one time is enough. */
export const knownInvitationCode = () =>
  mailedCode() || typed.find(code => code.appID === getDatabaseAppID() && code.invitationCode)?.invitationCode || ''

export function forgetInvitation(key: string) {
  typed = typed.filter(({invitation}) => invitation?.invitationKey !== key)
}

/** The invitation whose code the signed-in person has typed for this app, perhaps before they logged in. */
export function typedInvitation() {
  const email = getUser()?.email?.toLowerCase()
  const isTheirs = ({appID, invitation}: Typed) =>
    appID === getDatabaseAppID() && email !== undefined && invitation?.email?.toLowerCase() === email
  return typed.find(isTheirs)?.invitation
}
