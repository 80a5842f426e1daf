import {splitUserName} from '#/core/contacts'
import {hasJoined} from '#/core/hasJoined'
import type {Invitation, Member, Privileges} from '#/core/records'
import {signInFailure} from '#/people/signInFailure'
import {Glob} from '#/services/Glob'
import {save} from '#/ui/save'
import {build} from '#build/build'
import type {Services} from '../services'
import {scheduleWelcomeMessages, setSelfAsAppCreator} from './newCreator'
import {accountTypePasscodeScreen, appPasscodeScreen, type PasscodeScreen, wasRevoked} from './passcodeScreen'

export type Newcomer = {
  /** The user is signed in with an account from another app, and keeps it. */
  isSignedIn: boolean
  name: string
  email: string
  password: string
  /** The class year. */
  year: string
  /** Answers to the app's own questions, by the questions' keys. */
  answers: Record<string, string | null | undefined>
  /** The key of the account type. */
  type: string
  invitation?: Invitation
}

/** The screen that follows. Undefined if joining failed. */
type Next = Promise<'root' | 'editUserGroups' | PasscodeScreen | undefined>

/** Shows an alert above the form, also while the attempt continues. */
type ShowAlert = (text: string) => void

/**
 * Makes a user a member of the app, and resolves to the next screen. If that fails, an alert tells the user why, and
 * the result is undefined.
 */
export async function signUp(person: Newcomer, services: Services, showAlert: ShowAlert): Next {
  const {Database, Rex} = services
  if (!person.isSignedIn && !(await createAccountOrSignIn(person, services, showAlert))) return
  // An app that staff made for somebody is marked as unclaimed until it has an owner: the first person who joins. The
  // server ignores this request if there is no owner yet, so `mayOwnApp` still finds the mark later.
  if (Rex.getConfig()?.appIsUnclaimed) Database.markAppAsClaimed().catch(() => {})
  const [record] = await Promise.all([Database.fetchAllUserData(), Database.sendEnteredCodes()])
  const newcomer = wasRevoked(person.invitation, services) ? {...person, invitation: undefined} : person
  return hasJoined(record) ? continueAsMember(record, newcomer, services) : join(newcomer, services, showAlert)
}

/** Creates an account, or signs in if the user already has one. Resolves to whether the user is signed in. */
async function createAccountOrSignIn(
  {email, password}: Newcomer,
  {Analytics, Firebase}: Services,
  showAlert: ShowAlert,
) {
  let accountExists = false
  try {
    await Firebase.createAccount(email, password)
    return true
  } catch (error) {
    const {code: errorCode, message = ''} = signInFailure(error)
    accountExists = errorCode === 'auth/email-already-in-use'
    if (accountExists) Analytics.logEvent('action_signup_accountExistsAttemptingSignin', {email, errorCode})
    showAlert(
      accountExists ? "Looks like you've created an account previously! 🙌  Trying to sign you in now..." : message,
    )
  }
  try {
    // Tried after every error: if the response to `createAccount` was lost, the account exists anyway.
    await Firebase.signIn(email, password)
    return true
  } catch (error) {
    const {code: errorCode, message = ''} = signInFailure(error)
    // Newer projects of the sign-in service report the same error for a wrong password and an unknown e-mail address.
    // Here the address is known, so the password must be wrong.
    if (errorCode === 'auth/wrong-password' || (accountExists && errorCode === 'auth/invalid-credential')) {
      Analytics.logEvent('error_signup_accountExistsPasswordFailed', {email, errorCode})
      showAlert(
        `Sorry! You've created an account with "${email}" previously, but that was the wrong password for it 😕  Try a different password, or try going back to "Log in" and reseting your password.`,
      )
    } else if (accountExists) showAlert(message)
    // Without an existing account, the alert about the failed creation stays.
    return false
  }
}

async function join(person: Newcomer, services: Services, showAlert: ShowAlert): Next {
  const {Analytics, Database, Rex} = services
  const {email, year, type, answers, invitation} = person
  const [firstName, lastName] = splitUserName(person.name)

  // Users may read the app's screens only after their e-mail address has been stored in their record.
  const emailChange = await Database.setUserEmail(email).catch(() => null)
  // `setUserEmail` has shown an alert if the e-mail address was refused.
  if (!emailChange) return
  if (!emailChange.success) {
    const lockedScreen = await appPasscodeScreen(services)
    if (!lockedScreen) showAlert(emailChange.message ?? '')
    return lockedScreen
  }
  const [isOwner, portals] = await Promise.all([
    Database.mayOwnApp(),
    type ? Database.getDefaultPortalMetadata(type) : [],
  ])
  Analytics.setUserID()
  Rex.setLoginStatus(true)
  const memberProperties = {...answers, ...(year && {year}), type, isOwner}
  Analytics.setUserProperties({
    ...memberProperties,
    standaloneAppSlug: build.slug,
    appVersion: Glob.get('appVersionFull'),
    first_name: firstName,
    last_name: lastName,
    email,
    ...(invitation?.wfIDs && {wrenfieldUserID: invitation.wfIDs.wfUserID}),
  })

  // The profile is stored last: until then, another attempt starts again from the beginning. The owner's privileges are
  // stored separately, since the server refuses a write completely if it refuses one of its fields.
  Database.assignDefaultPortals(portals).catch(() => {})
  const isCreator = isOwner && (await setSelfAsAppCreator(services))
  if (isOwner && !(await save(Database.writeUserData({privileges: ownerPrivileges})))) return
  const createdAtTimestamp = new Date().toISOString()
  // Without the invitation's privileges, which the server adds when the profile is stored.
  const profile = {
    ...answers,
    firstName,
    lastName,
    email,
    ...(year && {year}),
    type,
    createdAtTimestamp,
    groups: invitation?.groups,
    'notifications/preferences': invitation?.notifications?.preferences,
    invitedAtTimestamp: invitation?.invitedAtTimestamp,
    invitedByUser: invitation?.invitedByUser,
    wfIDs: invitation?.wfIDs,
  }
  const profileWrite = Database.writeUserData(profile).then(async reply => {
    // If the account type has been locked meanwhile, its passcode screen opens instead of an error message.
    const lockedScreen = reply.success ? undefined : await accountTypePasscodeScreen(type, services)
    return {...reply, success: reply.success || lockedScreen !== undefined, lockedScreen}
  })
  const result = await save(profileWrite)
  if (!result) return
  if (result.lockedScreen) return result.lockedScreen

  Analytics.logEvent('action_signup_triggerWelcomeEmail', {email, isOwner})
  const {names, descriptionLong} = Rex.getConfig() ?? {}
  const organization = {organizationName: names?.full, appDescription: descriptionLong}
  Database.triggerWelcomeEmail({
    ...memberProperties,
    ...organization,
    firstName,
    lastName,
    email,
    createdAtTimestamp,
  }).catch(() => {})
  if (isCreator) await scheduleWelcomeMessages({firstName, organization: names?.full}, services)
  redeemInvitation(invitation, email, services)
  return 'editUserGroups'
}

/**
 * Continues with users who are members already. Their record stays as it is. The server has added the privileges of
 * their invitation when it received the code.
 */
async function continueAsMember(member: Member, {invitation}: Newcomer, services: Services): Next {
  const {Analytics, Database, Rex} = services
  const {firstName, email = ''} = member
  Rex.setLoginStatus(true)
  Analytics.setUserID()
  const app = await Database.fetchAppMetadata()
  if (!app?.creator && (await Database.mayOwnApp()) && (await setSelfAsAppCreator(services))) {
    await scheduleWelcomeMessages({firstName, organization: app?.name}, services)
  }
  if (invitation?.privileges) {
    const {privileges: invitationPrivileges} = invitation
    Analytics.logEvent('action_signup_invitationIncludesAdminPrivileges', {invitationPrivileges})
  }
  redeemInvitation(invitation, email, services)
  return 'root'
}

/**
 * Reports that the user has joined with their invitation, or without one. Doesn't wait for the response: the user has
 * joined even if this fails.
 */
function redeemInvitation(invitation: Invitation | undefined, email: string, {Analytics, Database}: Services) {
  const {invitationKey} = invitation ?? {}
  if (invitationKey) Analytics.logEvent('action_signup_redeemingUserInvitation', {invitationKey})
  else Analytics.logEvent('action_signup_noInvitationKey')
  // `markUserInvitationAsUnused` removes invitations to this address that the user no longer needs.
  const redeeming: Promise<unknown> = invitationKey
    ? Database.redeemUserInvitation(invitationKey)
    : Database.markUserInvitationAsUnused(email)
  redeeming.catch(() => {})
}

/** All privileges except for text messages and calls, which cost the platform money. */
const {TextAndCall: _, ...otherPrivileges} = Glob.get('allAdminPrivileges')
const ownerPrivileges: Privileges = Object.fromEntries(Object.keys(otherPrivileges).map(key => [key, true]))
