import dayjs from 'dayjs'
import {getDatabaseAppID} from '#/core/currentApp'
import type {FieldsOf} from '#/core/endpoints'
import {NoResponseError} from '#/core/outcomes'
import type {Child, ChildForm, Classroom, ClassroomPost, PartnerUser} from '#/core/partnerRecords'
import {rsaEncrypt} from '#/core/rsa'
import * as cloud from './cloud'
import {apiAct, apiPostUnauthenticated, fetchAnyReply, type Reply} from './cloud'
import {deviceIDOptions} from './devices'
import {inApp} from './paths'
import {live, read, replace} from './records'
import {getUserID} from './signIn'

// The school service that an app may be connected to

/**
 * The school service sends null for unknown values; here such fields are omitted. Exception: the answers to a form
 * (`fields`), where null is an unanswered question.
 */
function withoutNulls<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.map(withoutNulls) as Value
  if (value === null || typeof value !== 'object') return value
  const fields = Object.entries(value).filter(([, field]) => field !== null)
  return Object.fromEntries(
    fields.map(([name, field]) => [name, name === 'fields' ? field : withoutNulls(field)]),
  ) as Value
}

const apiRead = ((...args: Parameters<typeof cloud.apiRead>) =>
  cloud.apiRead(...args).then(withoutNulls)) as typeof cloud.apiRead
const unwrapReply: typeof cloud.unwrapReply = pendingReply => cloud.unwrapReply(pendingReply).then(withoutNulls)

// Connecting and signing in

/** Passwords leave the device only encrypted for the platform's server. */
async function encryptPassword(password: string) {
  const encryptedPassword = await rsaEncrypt(password).catch(cause => {
    // A browser without a connection can't load the encryption code.
    throw new NoResponseError('notSent', cause)
  })
  if (!encryptedPassword) throw new Error('The password could not be protected, so nothing was sent.')
  return encryptedPassword
}

// These two pass the app id explicitly: another app may be open by the time the password is encrypted.

/** Exchanges a login at the school service for a token that signs the person in to the app. */
export const wfSignIn = async (email: string, password: string) =>
  apiPostUnauthenticated(
    'wf-sign-in-unauthenticated',
    {databaseAppID: getDatabaseAppID(), email, encryptedPassword: await encryptPassword(password)},
    await deviceIDOptions(),
  )

/** Connects the app to a school, with an admin's account at the school service. */
export const wfAuthenticate = async (
  email: string,
  password: string,
  legalTermsAccepted: string,
  legalTermsAcceptanceTimestamp: Date | string,
  schoolID?: number,
) =>
  apiAct(
    'wf-authenticate-integration',
    {
      databaseAppID: getDatabaseAppID(),
      email,
      encryptedPassword: await encryptPassword(password),
      legalTermsAccepted,
      legalTermsAcceptanceTimestamp,
      schoolID,
    },
    null,
  )

// Functions that are called in later steps of an operation take the app's id, since another app may be open by then.

/** Reads whether a school is connected, and which one. Open to visitors, too. Rejects if this can't be read. */
export const wfCheckIntegrationStatus = (databaseAppID = getDatabaseAppID()) =>
  apiRead('wf-check-integration', {databaseAppID}, {isUnauthenticated: true})

/** Accepts the school's invitation, by which it gives the platform access to its data. */
export const wfAcceptVantiloAccountInvitation = () =>
  apiPostUnauthenticated('wf-accept-invitation-vantilo-account', {databaseAppID: getDatabaseAppID()})

/** Links the app's members to people at the school by their confirmed e-mail addresses. */
export const wfLinkUserAccounts = (databaseAppID = getDatabaseAppID()) =>
  apiAct('wf-link-user-accounts', {databaseAppID}, null)

/** Notifies the app's members of the school's announcements from now on. */
export const wfEnableAnnouncementListener = () => apiAct('wf-enable-recurring-announcement-listener', {}, null)

// Requests to the connected school's own API, forwarded by the server

type WFRequest = Omit<FieldsOf<'wf-authenticated-api-call'>, 'endpoint' | 'jsonBody' | 'seen'> & {
  jsonBody?: object | null
  /** The values that the user saw. If somebody else has changed one of them, the request is refused. */
  seen?: object
  /** A name for what is posted, so that a repeated tap doesn't post it twice. By default, this is the endpoint. */
  draft?: string
}

export const wfAPICall = <Data>(
  endpoint: string,
  {method = 'get', jsonBody = null, seen, draft = endpoint, ...options}: WFRequest = {},
) => {
  const request = {
    endpoint,
    method,
    jsonBody: jsonBody && JSON.stringify(jsonBody),
    seen: seen && JSON.stringify(seen),
    appendSchoolID: true,
    prependSchoolID: false,
    paramStringToAppend: '',
    returnAsJSON: true,
    ...options,
  }
  const sendBy = {
    get: () => fetchAnyReply('wf-authenticated-api-call', request),
    put: () => apiAct('wf-authenticated-api-call', request, {last: endpoint}),
    post: () => apiAct('wf-authenticated-api-call', request, draft),
  }
  // Only the caller knows the type of the reply, since it depends on the endpoint.
  return sendBy[method]() as Promise<Reply<{data: Data}>>
}

export const wfFetchUsers = () => unwrapReply(wfAPICall<PartnerUser[]>('/api/v1/users.json'))

export const wfFetchUser = (userID: number | string) =>
  unwrapReply(wfAPICall<PartnerUser>(`/api/v1/users/${userID}.json`))

/**
 * Reads the children of one school year ("session"), by default the current one. The `sessionID` "all" stands for all
 * years. `onlyCurrent` omits children who don't attend the school today.
 */
export const wfFetchChildren = ({onlyCurrent, sessionID}: {onlyCurrent?: boolean; sessionID?: number | string} = {}) =>
  unwrapReply(
    wfAPICall<Child[]>('/api/v1/children.json', {
      paramStringToAppend: (onlyCurrent ? '&only_current=true' : '') + (sessionID ? `&session_id=${sessionID}` : ''),
    }),
  )

export const wfFetchChildDetails = (childID: number | string, databaseAppID = getDatabaseAppID()) =>
  unwrapReply(wfAPICall<Child>(`/api/v1/children/${childID}.json`, {databaseAppID}))

export const wfUpdateChildDetails = (
  childID: number | string,
  changes: Partial<Child> = {},
  seen?: Partial<Child>,
  databaseAppID = getDatabaseAppID(),
) => wfAPICall<Child>(`/api/v1/children/${childID}.json`, {method: 'put', jsonBody: changes, seen, databaseAppID})

export const wfFetchClassrooms = () => unwrapReply(wfAPICall<Classroom[]>('/api/v1/classrooms.json'))

export const wfFetchForms = () => unwrapReply(wfAPICall<ChildForm[]>('/api/v1/forms.json'))

export const wfFetchAllClassroomPosts = (classroomID: number | string = 'all') =>
  unwrapReply(
    wfAPICall<ClassroomPost[]>(`/classrooms/${classroomID}/posts.json`, {appendSchoolID: false, prependSchoolID: true}),
  )

/** Sends an announcement to everybody at the connected school. Without a connected school, nothing is sent. */
export async function wfPostAnnouncement(title: string, body: string) {
  const databaseAppID = getDatabaseAppID()
  const {schoolID} = await wfCheckIntegrationStatus()
  if (!schoolID) return null
  const subject = {id: String(schoolID), type: 'School'}
  return wfAPICall('/frontend/announcements.json', {
    method: 'post',
    jsonBody: {announcement: {subject, include_staff: true, title, body, attachments: []}},
    appendSchoolID: false,
    prependSchoolID: true,
    databaseAppID,
    // The same announcement may be sent again on another day.
    draft: `announcement of ${today()}`,
  })
}

// The signed-in parent's own children

export const wfFetchOwnChildren = () => apiRead('wf-fetch-own-children')

export const wfFetchOwnClassrooms = () => apiRead('wf-fetch-own-classrooms')

export const wfFetchOwnChildActivity = (childID: number | string) => apiRead('wf-fetch-own-child-activity', {childID})

export const wfFetchOwnChildForms = (childID: number | string) => apiRead('wf-fetch-own-child-forms', {childID})

export const wfFetchOwnChildConferenceReports = (childID: number | string) =>
  apiRead('wf-fetch-own-child-conference-reports', {childID})

const today = () => dayjs().format('YYYY-MM-DD')

export const wfFetchOwnChildDailyTracking = (childID: number | string, startDate = today(), endDate = today()) =>
  apiRead('wf-fetch-own-child-daily-tracking', {
    childID,
    startDate,
    endDate,
  })

export const wfSetSelfAsOwnChildPaymentProfile = (childID: number | string) =>
  apiAct('wf-set-self-as-own-child-payment-profile', {childID}, {last: `payer of child ${childID}`})

// Names, photos and lessons of the whole school

export const wfFetchProfilePhoto = (person: FieldsOf<'wf-fetch-user-profile-photo'> = {}) =>
  apiRead('wf-fetch-user-profile-photo', {userID: null, wfID: null, ...person})

export const wfFetchAllUsersSimple = () => apiRead('wf-fetch-all-users-simple')

export const wfFetchAllChildrenSimple = () => apiRead('wf-fetch-all-children-simple')

export const wfFetchLessonSetDetails = (lessonSetIDs: (number | string)[]) =>
  apiRead('wf-fetch-lesson-sets', {lessonSetIDs})

export const wfFetchLessonDetailsHTML = (lesson: FieldsOf<'wf-fetch-lesson-details-html'>) =>
  apiRead('wf-fetch-lesson-details-html', lesson)

// Who pays for a child

type PaymentProfiles = Record<string, {billingUserID?: string}>

const paymentProfiles = () => inApp('wfChildren')

/**
 * Who pays for each child, by the child's id at the school. Only admins may read this. Members read the payer of one
 * child at a time.
 */
export const fetchAllWFChildrenData = () => read<PaymentProfiles>(paymentProfiles())

export const [subscribeToWFChildrenData] = live<PaymentProfiles>(paymentProfiles)

/**
 * Who pays for a child, from the view of the signed-in member. Members can't read the id of another payer, so a refused
 * read means "another".
 */
export const fetchWFChildPayer = (childID: number | string): Promise<'nobody' | 'self' | 'another'> =>
  read<string>(inApp(`wfChildren/${childID}/billingUserID`)).then(
    uid => (!uid ? 'nobody' : uid === getUserID() ? 'self' : 'another'),
    () => 'another',
  )

/** Waits for `ready`, then stores the payer of a child in the app that was open at the call. */
export async function setWFChildBillingUserID(childID: number | string, uid: string, ready?: Promise<unknown>) {
  const path = inApp(`wfChildren/${childID}/billingUserID`)
  await ready
  await replace(path, uid)
}
