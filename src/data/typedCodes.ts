import {getDatabaseAppID} from '#/core/currentApp'
import type {Invitation} from '#/core/records'
import {apiPostForApp, apiPostForAppUnauthenticated} from './cloud'
import {fetchDeviceID} from './devices'
import {getUser} from './signIn'

/** The server counts the wrong codes of each device, so that one can't lock out everybody in the same building. */
async function withDevice() {
  const id = await fetchDeviceID().catch(() => null)
  return id ? {headers: {'X-Device-ID': id}} : {}
}

export const tryToUnlockApp = async (passcode: string) =>
  apiPostForAppUnauthenticated('try-to-unlock-app', {passcode}, await withDevice())

export const tryToUnlockAccountType = async (accountType: string, passcode: string) =>
  apiPostForAppUnauthenticated('try-to-unlock-accountType', {passcode, accountType}, await withDevice())

/** The code of an invitation that was found before anybody was signed in. */
let unclaimed: {code: string; appID: string} | null = null

export async function getUserFromInvitationCode(code: string) {
  const appID = getDatabaseAppID()
  const isSignedIn = getUser() !== null
  const post = isSignedIn ? apiPostForApp : apiPostForAppUnauthenticated
  const reply = await post<{user: Invitation}>('get-user-from-invitation-code', {code}, await withDevice())
  unclaimed = reply.user && !isSignedIn ? {code, appID} : null
  return reply
}

/** An account gets the rights of its invitation only by showing the code itself: who typed it first shows it again. */
export async function claimInvitation() {
  if (unclaimed && unclaimed.appID === getDatabaseAppID()) await getUserFromInvitationCode(unclaimed.code)
}
