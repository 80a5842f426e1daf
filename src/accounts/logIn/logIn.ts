import {hasJoined} from '#/core/hasJoined'
import {fullName} from '#/core/names'
import {RefusedError} from '#/core/outcomes'
import type {AppMetadata, Invitation} from '#/core/records'
import type {AccountTypeWithKey} from '#/core/routes'
import {signInFailure} from '#/people/signInFailure'
import type {Services} from '../services'

type Credentials = {
  email: string
  password: string
  /** Signs in with an account at Wrenfield, the service of the connected school. */
  isPartner?: boolean
}

/** The response of the school service, and the user's profile in it. */
type SchoolReply = Awaited<ReturnType<Services['Database']['wfSignIn']>>
type Profile = NonNullable<SchoolReply['data']> & Pick<SchoolReply, 'invitation'>

type Outcome =
  | {screen: 'root'}
  | {screen: 'welcome'}
  | {
      screen: 'signup' | 'pickAccountType'
      params: {fullName: string; accountType?: AccountTypeWithKey; userInvitation: Invitation}
    }
  | {screen?: undefined; failure: {title: string; message: string}}

/** Signs a user in. Members continue to the home screen, others can join the app. */
export async function logIn({email, password, isPartner}: Credentials, services: Services): Promise<Outcome> {
  const {Analytics, Database, Firebase} = services
  let profile: Profile | undefined
  if (isPartner) {
    try {
      profile = await signInWithWF(email, password, services)
    } catch (error) {
      if (error instanceof RefusedError && error.title) return {failure: {title: error.title, message: error.message}}
      Analytics.logEvent('error_login_signInWithWFFailed', {email})
      const message = `${signInFailure(error).message ?? error ?? ''}\n\nYou could try checking your email/password and trying again. Or if you don't have a Wrenfield account, go back and select a different option to create an account in this app instead.`
      return {failure: {title: 'Signing in with Wrenfield failed 😕', message}}
    }
  }
  try {
    if (!isPartner) await Firebase.signIn(email, password)
    const [record, app, portals] = await Promise.all([
      Database.fetchAllUserData(),
      Database.fetchAppMetadata(),
      // Only members may read the app's screens.
      Database.getUserPortals().catch(() => null),
    ])
    if (!hasJoined(record) || !portals) return enterAsNewcomer(email, services, profile)
    if (portals.length === 0) await restoreOlderHome(services)
    return await enterAsMember(app, services, profile, record.phoneNumber)
  } catch (error) {
    Analytics.logEvent('error_login_loginFailed', {email})
    const {code, message: reason = ''} = signInFailure(error)
    // After too many attempts, even the right password is refused for some minutes.
    const message =
      code === 'auth/too-many-requests'
        ? reason
        : "Check your email/password and try again. Or if you've never created an account yet, go back and create an account first."
    return {failure: {title: 'Login failed 😕', message}}
  }
}

async function signInWithWF(email: string, password: string, {Database, Firebase}: Services) {
  const {success, firebaseAuthToken, data, invitation, message, isNextStep} = await Database.wfSignIn(email, password)
  if (isNextStep) throw new RefusedError(message, 'One more step')
  if (!success || !firebaseAuthToken || !data?.id) throw new Error(message || 'Failed to sign in with Wrenfield.')
  await Firebase.signInWithToken(firebaseAuthToken)
  // The server grants the privileges of an invitation only to users who send its code. This device knows the code if
  // the user has opened the link in the invitation's e-mail, or has entered the code as the app's passcode.
  const code = Database.knownInvitationCode()
  if (code) await Database.getUserFromInvitationCode(code).catch(() => {})
  return {...data, invitation: Database.enteredInvitation() ?? invitation}
}

/**
 * Restores the home screen that an old version of the program stored under `homeOrder`. This is for members who also
 * have a home screen in the current format, but all screens on it were deleted. If members have only the old format,
 * `getUserPortals` converts it.
 */
async function restoreOlderHome({Database}: Services) {
  let storedOrder: string | [] = []
  // Reads the order once, despite the name.
  await Database.listenUserHomeOrder(order => {
    storedOrder = order
  })
  const order = Database.readHomeOrder(storedOrder)
  if (order.length > 0) await Database.setUserPortals(order)
}

const wfIDsOf = ({id, school_id}: Profile) => ({wfUserID: id, wfSchoolID: school_id, signedInWithWF: true}) as const

async function enterAsMember(
  app: AppMetadata | null,
  services: Services,
  profile?: Profile,
  storedPhoneNumber?: string,
): Promise<Outcome> {
  const {Analytics, Database, Rex} = services
  // An app that staff have made for somebody is marked as unclaimed until it has an owner. The server ignores this
  // request if there is no owner yet.
  if (Rex.getConfig()?.appIsUnclaimed) Database.markAppAsClaimed().catch(() => {})
  // An invitation may give a member more privileges.
  void Database.sendEnteredCodes()
  // The creator's sign-up may have been interrupted before they were stored as the app's creator.
  if (!app?.creator && (await Database.mayOwnApp())) {
    Analytics.logEvent('action_login_setSelfAsAppCreator')
    Database.setSelfAsAppCreator().catch(() => {})
  }
  Rex.setLoginStatus(true)
  Analytics.setUserID()
  if (profile) {
    const {phoneNumber} = profile
    // A phone number that the member already has in this app takes precedence over the school's.
    void Database.writeUserData({wfIDs: wfIDsOf(profile), ...(phoneNumber && !storedPhoneNumber && {phoneNumber})})
  }
  return {screen: 'root'}
}

async function enterAsNewcomer(email: string, services: Services, profile?: Profile): Promise<Outcome> {
  const {Analytics, Database, Rex} = services
  Rex.setLoginStatus(true)
  Analytics.setUserID()
  Analytics.logEvent('error_login_accountExistsButNotInThisApp', {email})
  if (!profile) return {screen: 'welcome'}

  const {first_name: firstName = '', last_name: lastName = '', phoneNumber, primaryRole, invitation} = profile
  const userInvitation = {
    ...invitation,
    firstName,
    lastName,
    email: profile.email,
    ...(phoneNumber && {phoneNumber}),
    wfIDs: wfIDsOf(profile),
  }
  const params = {fullName: fullName(userInvitation), userInvitation}
  const details = await Database.fetchAllAccountTypeDetails().catch(() => null)
  const types = Object.entries(details ?? {}).map(([key, type]): AccountTypeWithKey => ({...type, key}))
  // If several account types are linked to the same role at the school, the last one counts.
  const accountType =
    types.find(({key}) => key === invitation?.type) ?? types.findLast(({wfRole}) => wfRole && wfRole === primaryRole)
  if (!accountType) return {screen: 'pickAccountType', params}
  Rex.setUserType(accountType.key)
  return {screen: 'signup', params: {...params, accountType}}
}
