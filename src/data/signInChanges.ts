import {FirebaseError} from 'firebase/app'
import {reauthenticateWithCredential, type User, updateEmail, updatePassword} from 'firebase/auth'
import {Refused} from '#/core/outcomes'
import type {Member} from '#/core/records'
import {sleep} from '#/core/sleep'
import {showAlert} from '#/device/alert'
import {localStorageDeleteItemAsync} from '#/device/localStorage'
import {forgetBillingRuns} from './billingRuns'
import {keepPhone, leavePhone} from './devices'
import {fetchGlobalUser, safelySetGlobalUser} from './globalUser'
import {ofMember} from './paths'
import {changeSurely, storeChanges} from './records'
import {getUser, getUserCredential, getUserID, sendPasswordResetEmail, logoutUser as signOut} from './signIn'
import {tellCodes, tellCodesAgain} from './typedCodes'

export {sendPasswordResetEmail}

function signedInUser(): User {
  const user = getUser()
  if (!user) throw new Error('Nobody is signed in.')
  return user
}

/** A changed sign-in ends all older ones: whoever has to log in again must know which to try. */
const settle = (change: Promise<void>, what: string) =>
  change.catch(error => {
    if (Object(error).code !== 'auth/network-request-failed') throw error
    throw new Refused(
      `The line broke before the answer came, so we don't know whether it worked. If you have to log in again, try your new ${what} first.`,
    )
  })

const sorry = (message: string) => showAlert('Uh oh! 😕', message, [{text: 'OK'}])

const textOf = (error: unknown) => (error instanceof Error ? error.message : String(error))

const allButEmail = 'We were able to update everything except your email.'

/** Why the e-mail stayed as it was. */
function whyNotChanged(error: unknown, email: string) {
  if (error instanceof Refused) return error.message
  const code = error instanceof FirebaseError && error.code
  if (code === 'auth/requires-recent-login') {
    return `${allButEmail} To update your email, you'll need to reauthenticate yourself first. Log out and log back in, and then try again.`
  }
  if (code === 'auth/email-already-in-use') {
    return `${allButEmail} Someone has already registered an account with the email "${email}". If you're the one who registered with that email, try logging out and log back in under that account instead. Or feel free to message us for more help—you can ask for help from the notifications screen.`
  }
  return `${allButEmail} To update your email, log out and back in, and then try again.`
}

/** Does nothing where only capital letters differ: the service may refuse to set the same address again. */
async function changeAddress(email: string) {
  const user = signedInUser()
  if (user.email?.toLowerCase() === email.toLowerCase()) return
  await settle(updateEmail(user, email), 'email')
  keepPhone().catch(() => {})
}

/** Every app that somebody joined has their address in a record of its own. Where they were removed, none begins. */
async function tellApps(email: string) {
  const uid = getUserID()
  const apps = Object.keys((await fetchGlobalUser())?.appsJoined ?? {})
  const records = apps.map(appID => `/apps/${appID}/users/${uid}/email`)
  await Promise.allSettled(records.map(record => changeSurely<string>(record, stored => stored && email)))
}

/** Of a map only what is given: the rest of it may be somebody else's change. */
const saveMember = (member: string, fields: object): Promise<{success: boolean; message?: string}> =>
  storeChanges(member, {}, fields).then(
    () => ({success: true}),
    () => {
      tellCodesAgain()
      return {success: false, message: "We couldn't save your details. Please try again."}
    },
  )

/**
 * Saves the signed-in member's profile and tells whether it is stored. Never rejects. A refused e-mail is told in an
 * alert; it leaves the old one everywhere and lets the rest through.
 */
export async function writeUserData(fields: Member & Record<string, unknown>) {
  const member = ofMember()
  const {email, ...rest} = fields
  if (fields.type || Object.keys(fields.privileges ?? {}).length > 0) await tellCodes()
  let accepted = fields
  if (email !== undefined) {
    try {
      await changeAddress(email)
    } catch (error) {
      sorry(whyNotChanged(error, email))
      accepted = rest
    }
  }
  safelySetGlobalUser(rest).catch(() => {})
  const others = accepted.email && tellApps(accepted.email).catch(() => {})
  const [saved] = await Promise.all([saveMember(member, accepted), others])
  return saved
}

/** Changes the address people sign in with, then the one in their member record. Rejects once a refused address was told. */
export async function setUserEmail(email: string) {
  const member = ofMember()
  try {
    await changeAddress(email)
  } catch (error) {
    sorry(textOf(error))
    throw error
  }
  // Writing the address is what makes somebody a member, and may need a code.
  await tellCodes()
  const saved = await saveMember(member, {email})
  // Others at the school can sign in to an account that it has made, until its owner has set a password by mail.
  const token = saved.success ? undefined : await getUser()?.getIdTokenResult()
  if (!token?.claims.school) return saved
  const message = `Your school has made this account for its own app. To join others, open the link that we have mailed to ${email}, set a password, and log in with it.`
  return sendPasswordResetEmail().then(
    () => ({success: false, message}),
    () => saved,
  )
}

export async function updateUserPassword(currentPassword: string, newPassword: string) {
  const user = signedInUser()
  await reauthenticateWithCredential(user, getUserCredential(currentPassword))
  await settle(updatePassword(user, newPassword), 'password')
  keepPhone().catch(() => {})
}

/** For people who have just signed in. */
export async function setUserPassword(newPassword: string) {
  try {
    await settle(updatePassword(signedInUser(), newPassword), 'password')
    keepPhone().catch(() => {})
  } catch (error) {
    sorry(textOf(error))
  }
}

/** Forgets the edition too: the next person on this device may belong to another. */
export async function logoutUser() {
  void localStorageDeleteItemAsync('metaAppID')
  // Nobody has to wait for the network to sign out.
  await forgetBillingRuns()
  await Promise.race([leavePhone().catch(() => {}), sleep(2000)])
  return signOut()
}
