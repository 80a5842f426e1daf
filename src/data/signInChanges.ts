import {FirebaseError} from 'firebase/app'
import {reauthenticateWithCredential, type User, updateEmail, updatePassword} from 'firebase/auth'
import {RefusedError} from '#/core/outcomes'
import type {Member} from '#/core/records'
import {sleep} from '#/core/sleep'
import {showAlert} from '#/device/alert'
import {localStorageDeleteItemAsync} from '#/device/localStorage'
import {removeBillingRuns} from './billingRuns'
import {repeatPushRegistration, unregisterPushToken} from './devices'
import {markEnteredCodesAsUnsent, sendEnteredCodes} from './enteredCodes'
import {fetchGlobalUser, safelySetGlobalUser} from './globalUser'
import {ofMember} from './paths'
import {storeChanges, transactionAcrossReconnects} from './records'
import {getUser, getUserCredential, getUserID, sendPasswordResetEmail, logoutUser as signOut} from './signIn'

export {sendPasswordResetEmail}

function signedInUser(): User {
  const user = getUser()
  if (!user) throw new Error('Nobody is signed in.')
  return user
}

/**
 * Explains a lost response to a change of the e-mail or password. If it was changed, all older sessions have ended, so
 * the user must know what to try at the next login.
 */
const explainLostResponse = (change: Promise<void>, credentialName: string) =>
  change.catch(error => {
    if (Object(error).code !== 'auth/network-request-failed') throw error
    throw new RefusedError(
      `The connection broke before the answer came, so we don't know whether it worked. If you have to log in again, try your new ${credentialName} first.`,
    )
  })

const showError = (message: string) => showAlert('Uh oh! 😕', message, [{text: 'OK'}])

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error))

const allButEmail = 'We were able to update everything except your email.'

/** Explains why the e-mail wasn't changed. */
function emailErrorText(error: unknown, email: string) {
  if (error instanceof RefusedError) return error.message
  const code = error instanceof FirebaseError && error.code
  if (code === 'auth/requires-recent-login') {
    return `${allButEmail} To update your email, you'll need to reauthenticate yourself first. Log out and log back in, and then try again.`
  }
  if (code === 'auth/email-already-in-use') {
    return `${allButEmail} Someone has already registered an account with the email "${email}". If you're the one who registered with that email, try logging out and log back in under that account instead. Or feel free to message us for more help—you can ask for help from the notifications screen.`
  }
  return `${allButEmail} To update your email, log out and back in, and then try again.`
}

/**
 * Changes the e-mail of the account. Does nothing if only the case differs: the service may refuse to set the same
 * address again.
 */
async function changeEmail(email: string) {
  const user = signedInUser()
  if (user.email?.toLowerCase() === email.toLowerCase()) return
  await explainLostResponse(updateEmail(user, email), 'email')
  // The change has ended the sessions on the user's other phones, and notifications to all of them. This phone needs a
  // new registration to get notifications again.
  repeatPushRegistration().catch(() => {})
}

/**
 * Updates the e-mail in the user's member record of every app that the user joined. Creates no new record in apps that
 * have removed the user.
 */
async function updateEmailInApps(email: string) {
  const uid = getUserID()
  const apps = Object.keys((await fetchGlobalUser())?.appsJoined ?? {})
  const emailPaths = apps.map(appID => `/apps/${appID}/users/${uid}/email`)
  await Promise.allSettled(emailPaths.map(path => transactionAcrossReconnects<string>(path, stored => stored && email)))
}

/**
 * Saves these fields of a member record. In a map, only the given children are written, since others may have changed
 * the rest.
 */
const saveMember = (memberPath: string, fields: object): Promise<{success: boolean; message?: string}> =>
  storeChanges(memberPath, {}, fields).then(
    () => ({success: true}),
    () => {
      // Perhaps the write was refused because the passcode has changed since the user entered it.
      markEnteredCodesAsUnsent()
      return {success: false, message: "We couldn't save your details. Please try again."}
    },
  )

/**
 * Saves the signed-in member's profile and returns whether it was stored. Never rejects. If the account's e-mail can't
 * be changed, an alert gives the reason. The other fields are saved anyway, and the old e-mail stays everywhere.
 */
export async function writeUserData(fields: Member & Record<string, unknown>) {
  const memberPath = ofMember()
  const {email, ...rest} = fields
  // An account type may need a passcode, and privileges need the code of an invitation.
  if (fields.type || Object.keys(fields.privileges ?? {}).length > 0) await sendEnteredCodes()
  let savedFields = fields
  if (email !== undefined) {
    try {
      await changeEmail(email)
    } catch (error) {
      showError(emailErrorText(error, email))
      savedFields = rest
    }
  }
  // Also stores the user's name in the platform's own record, and that the user has joined this app.
  safelySetGlobalUser(rest).catch(() => {})
  const emailUpdates = savedFields.email && updateEmailInApps(savedFields.email).catch(() => {})
  const [result] = await Promise.all([saveMember(memberPath, savedFields), emailUpdates])
  return result
}

/**
 * Changes the e-mail of the account, then the e-mail in the member record. If the account's e-mail can't be changed, an
 * alert gives the reason, and the promise rejects.
 */
export async function setUserEmail(email: string) {
  const memberPath = ofMember()
  try {
    await changeEmail(email)
  } catch (error) {
    showError(messageOf(error))
    throw error
  }
  // Writing the e-mail makes the user a member, which may require a code.
  await sendEnteredCodes()
  const result = await saveMember(memberPath, {email})
  // Accounts that a school has created can't join other apps until their owner sets a password by mail: before that,
  // others at the school can sign in to them.
  const token = result.success ? undefined : await getUser()?.getIdTokenResult()
  if (!token?.claims.school) return result
  const message = `Your school has made this account for its own app. To join others, open the link that we have mailed to ${email}, set a password, and log in with it.`
  return sendPasswordResetEmail().then(
    () => ({success: false, message}),
    () => result,
  )
}

export async function updateUserPassword(currentPassword: string, newPassword: string) {
  const user = signedInUser()
  await reauthenticateWithCredential(user, getUserCredential(currentPassword))
  await explainLostResponse(updatePassword(user, newPassword), 'password')
  repeatPushRegistration().catch(() => {})
}

/**
 * Sets a new password for a user who has just signed in, so the current one isn't needed. If that fails, an alert says
 * so.
 */
export async function setUserPassword(newPassword: string) {
  try {
    await explainLostResponse(updatePassword(signedInUser(), newPassword), 'password')
    repeatPushRegistration().catch(() => {})
  } catch (error) {
    showError(messageOf(error))
  }
}

/**
 * Signs out. Also removes from this device what its next user must not get:
 * - the stored edition, since that user may belong to another edition;
 * - unfinished billing runs, since they contain the names of the people who were billed.
 */
export async function logoutUser() {
  void localStorageDeleteItemAsync('metaAppID')
  await removeBillingRuns()
  // Signing out must not wait for the network.
  await Promise.race([unregisterPushToken().catch(() => {}), sleep(2000)])
  return signOut()
}
