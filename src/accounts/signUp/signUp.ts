import {splitUserName} from '#/core/contacts'
import {hasJoined} from '#/core/hasJoined'
import type {Invitation, Member, Privileges} from '#/core/records'
import {signInFailure} from '#/people/signInFailure'
import {Glob} from '#/services/Glob'
import {save} from '#/ui/save'
import {build} from '#build/build'
import type {Services} from '../services'
import {type ClosedDoor, closedApp, closedType, wasRevoked} from './closedDoor'
import {scheduleLetters, setSelfAsAppCreator} from './newCreator'

export type Newcomer = {
  /** With an account from another app, which they keep. */
  isSignedIn: boolean
  name: string
  email: string
  password: string
  year: string
  /** To the app's own questions, by their keys. */
  answers: Record<string, string | null | undefined>
  /** Key of the account type. */
  type: string
  invitation?: Invitation
}

/** The screen that comes next. */
type Next = Promise<'root' | 'editUserGroups' | ClosedDoor | undefined>

/** Says something over the form, also while the attempt goes on. */
type Tell = (text: string) => void

/** Makes a person a member and gives the screen that comes next. Without one they have been told why. */
export async function signUp(person: Newcomer, services: Services, tell: Tell): Next {
  const {Database, Rex} = services
  if (!person.isSignedIn && !(await enterAccount(person, services, tell))) return
  if (Rex.getConfig()?.appIsUnclaimed) Database.markAppAsClaimed().catch(() => {})
  const [record] = await Promise.all([Database.fetchAllUserData(), Database.tellCodes()])
  const newcomer = wasRevoked(person.invitation, services) ? {...person, invitation: undefined} : person
  return hasJoined(record) ? comeBack(record, newcomer, services) : join(newcomer, services, tell)
}

/** Makes the account, or signs in to the one that the person had forgotten. */
async function enterAccount({email, password}: Newcomer, {Analytics, Firebase}: Services, tell: Tell) {
  let isKnown = false
  try {
    await Firebase.createAccount(email, password)
    return true
  } catch (error) {
    const {code: errorCode, message = ''} = signInFailure(error)
    isKnown = errorCode === 'auth/email-already-in-use'
    if (isKnown) Analytics.logEvent('action_signup_accountExistsAttemptingSignin', {email, errorCode})
    tell(isKnown ? "Looks like you've created an account previously! 🙌  Trying to sign you in now..." : message)
  }
  try {
    await Firebase.signIn(email, password)
    return true
  } catch (error) {
    const {code: errorCode, message = ''} = signInFailure(error)
    // Newer projects don't tell a wrong password from an unknown address, but this one is known.
    if (errorCode === 'auth/wrong-password' || (isKnown && errorCode === 'auth/invalid-credential')) {
      Analytics.logEvent('error_signup_accountExistsPasswordFailed', {email, errorCode})
      tell(
        `Sorry! You've created an account with "${email}" previously, but that was the wrong password for it 😕  Try a different password, or try going back to "Log in" and reseting your password.`,
      )
    } else if (isKnown) tell(message)
    return false
  }
}

async function join(person: Newcomer, services: Services, tell: Tell): Next {
  const {Analytics, Database, Rex} = services
  const {email, year, type, answers, invitation} = person
  const [firstName, lastName] = splitUserName(person.name)

  // Only with an address in their record may people read the app's screens.
  const entering = await Database.setUserEmail(email).catch(() => null)
  // An alert has said that the address was refused.
  if (!entering) return
  if (!entering.success) {
    const door = await closedApp(services)
    if (!door) tell(entering.message ?? '')
    return door
  }
  const [isOwner, portals] = await Promise.all([
    Database.mayOwnApp(),
    type ? Database.getDefaultPortalMetadata(type) : [],
  ])
  Analytics.setUserID()
  Rex.setLoginStatus(true)
  const about = {...answers, ...(year && {year}), type, isOwner}
  Analytics.setUserProperties({
    ...about,
    standaloneAppSlug: build.slug,
    appVersion: Glob.get('appVersionFull'),
    first_name: firstName,
    last_name: lastName,
    email,
    ...(invitation?.wfIDs && {wrenfieldUserID: invitation.wfIDs.wfUserID}),
  })

  // The profile is stored last: until then the next attempt begins again. Apart from the rights, since a refusal
  // refuses the whole write.
  Database.giveUserPortals(portals).catch(() => {})
  const isCreator = isOwner && (await setSelfAsAppCreator(services))
  // Those of an invitation come from the server, as the profile is stored.
  if (isOwner && !(await save(Database.writeUserData({privileges: ownerPrivileges})))) return
  const createdAtTimestamp = new Date().toISOString()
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
  const storing = Database.writeUserData(profile).then(async reply => {
    const door = reply.success ? undefined : await closedType(type, services)
    return {...reply, success: reply.success || door !== undefined, door}
  })
  const stored = await save(storing)
  if (!stored) return
  if (stored.door) return stored.door

  Analytics.logEvent('action_signup_triggerWelcomeEmail', {email, isOwner})
  const {names, descriptionLong} = Rex.getConfig() ?? {}
  const organization = {organizationName: names?.full, appDescription: descriptionLong}
  Database.triggerWelcomeEmail({...about, ...organization, firstName, lastName, email, createdAtTimestamp}).catch(
    () => {},
  )
  if (isCreator) await scheduleLetters({firstName, organization: names?.full}, services)
  void settleInvitation(invitation, email, services)
  return 'editUserGroups'
}

/** For people who are members already. By the code of an invitation the server has given them its rights. */
async function comeBack(member: Member, {invitation}: Newcomer, services: Services): Next {
  const {Analytics, Database, Rex} = services
  const {firstName, email = ''} = member
  Rex.setLoginStatus(true)
  Analytics.setUserID()
  const app = await Database.fetchAppMetadata()
  if (!app?.creator && (await Database.mayOwnApp()) && (await setSelfAsAppCreator(services))) {
    await scheduleLetters({firstName, organization: app?.name}, services)
  }
  if (invitation?.privileges) {
    const {privileges: invitationPrivileges} = invitation
    Analytics.logEvent('action_signup_invitationIncludesAdminPrivileges', {invitationPrivileges})
  }
  const settling = settleInvitation(invitation, email, services)
  if (invitation?.invitationKey) await settling
  return 'root'
}

async function settleInvitation(invitation: Invitation | undefined, email: string, {Analytics, Database}: Services) {
  const {invitationKey} = invitation ?? {}
  if (invitationKey) Analytics.logEvent('action_signup_redeemingUserInvitation', {invitationKey})
  else Analytics.logEvent('action_signup_noInvitationKey')
  const settling = invitationKey
    ? Database.redeemUserInvitation(invitationKey)
    : Database.markUserInvitationAsUnused(email)
  // The person has joined even if the invitation couldn't be settled.
  await settling.catch(() => {})
}

/** All but writing text messages and calling, which cost the platform money. */
const {TextAndCall: _, ...owned} = Glob.get('allAdminPrivileges')
const ownerPrivileges: Privileges = Object.fromEntries(Object.keys(owned).map(key => [key, true]))
