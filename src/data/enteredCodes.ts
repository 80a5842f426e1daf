import {getDatabaseAppID} from '#/core/currentApp'
import type {EndpointName, RequestTo} from '#/core/endpoints'
import type {Invitation} from '#/core/records'
import {linkedAppID, linkedCode} from '#/device/pageURL'
import {apiPostAuthenticated, apiPostUnauthenticated, fetchAnyReply, type Reply} from './cloud'
import {deviceIDOptions} from './devices'
import {getUser} from './signIn'

/** A correct code that was entered before signing in or joining. It is kept in memory only. */
type EnteredCode = {
  appID: string
  endpoint: EndpointName
  send(): Promise<Reply>
  invitation?: Invitation
  /** The code of an invitation, if it was entered as a passcode. */
  invitationCode?: string
  sentBy?: string
}

let enteredCodes: EnteredCode[] = []

function rememberCode(code: EnteredCode) {
  const isSameCheck = ({appID, endpoint}: EnteredCode) => appID === code.appID && endpoint === code.endpoint
  enteredCodes = [...enteredCodes.filter(other => !isSameCheck(other)), code]
}

async function unlock<PasscodeCheck extends 'try-to-unlock-app' | 'try-to-unlock-accountType'>(
  endpoint: PasscodeCheck,
  code: RequestTo<PasscodeCheck> & {passcode: string},
) {
  const reply: Reply<{isInvitation?: true}> = await apiPostUnauthenticated(endpoint, code, await deviceIDOptions())
  if (reply.success) {
    const send = () => apiPostAuthenticated(endpoint, code)
    const invitationCode = reply.isInvitation && code.passcode
    rememberCode({appID: code.databaseAppID, endpoint, send, invitationCode})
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
  const send = () => apiPostAuthenticated(endpoint, request)
  const reply = await fetchAnyReply(endpoint, request, uid ? {} : {isUnauthenticated: true})
  if (reply.user) rememberCode({appID, endpoint, send, invitation: reply.user, sentBy: uid})
  return reply
}

/**
 * Sends the entered codes again once the user has signed in, since a code unlocks an app only for the account that has
 * sent it. If no response comes, the write that needs the code is refused, and the next attempt sends it again.
 */
export async function sendEnteredCodes() {
  const [appID, uid] = [getDatabaseAppID(), getUser()?.uid]
  const unsentCodes = enteredCodes.filter(code => code.appID === appID && code.sentBy !== uid)
  if (!uid || unsentCodes.length === 0) return
  await Promise.allSettled(
    unsentCodes.map(async code => {
      const {success, message} = await code.send()
      if (success) code.sentBy = uid
      // A refusal without a message means that the code is wrong by now, or isn't for this account. Sending it each
      // time would count as guessing.
      else if (!message) enteredCodes = enteredCodes.filter(other => other !== code)
    }),
  )
}

/**
 * Whether the user has entered a valid code for this passcode check. An invitation that was found by its code counts
 * for both checks, although it unlocks only its own account type.
 */
export async function hasCodeFor(passcodeCheck: 'try-to-unlock-app' | 'try-to-unlock-accountType') {
  await sendEnteredCodes()
  return enteredCodes.some(
    ({appID, endpoint, invitation}) =>
      appID === getDatabaseAppID() && (endpoint === passcodeCheck || invitation !== undefined),
  )
}

/**
 * Makes the next call of `sendEnteredCodes` send all codes again. This is needed after a refused write: an admin may
 * have changed the passcode since the codes were sent.
 */
export function markEnteredCodesAsUnsent() {
  for (const code of enteredCodes) delete code.sentBy
}

/** The code from the link that opened this app, so that the user needn't enter it. */
export const invitationCodeInLink = () => (linkedAppID === getDatabaseAppID() && linkedCode) || ''

/**
 * The invitation code that the user has already used: in the mailed link, or as a passcode. Screens read it here, so
 * that the user needn't enter it again.
 */
export const knownInvitationCode = () =>
  invitationCodeInLink() ||
  enteredCodes.find(code => code.appID === getDatabaseAppID() && code.invitationCode)?.invitationCode ||
  ''

export function removeEnteredInvitation(key: string) {
  enteredCodes = enteredCodes.filter(({invitation}) => invitation?.invitationKey !== key)
}

/** The invitation whose code the signed-in user has entered for this app, perhaps before logging in. */
export function enteredInvitation() {
  const email = getUser()?.email?.toLowerCase()
  const isTheirs = ({appID, invitation}: EnteredCode) =>
    appID === getDatabaseAppID() && email !== undefined && invitation?.email?.toLowerCase() === email
  return enteredCodes.find(isTheirs)?.invitation
}
