import type {PrivilegeKey} from '#/core/adminPrivileges'
import {getDatabaseAppID} from '#/core/currentApp'
import type {Listener, LiveSubscription} from '#/core/listening'
import type {ListedMember, Member, MemberCard, Privileges} from '#/core/records'
import {compareStrings} from '#/core/text'
import {build} from '#build/build'
import {inApp, ofMember} from './paths'
import {
  anytime,
  incrementAt,
  keepSyncedWithout,
  live,
  merge,
  read,
  readWithout,
  remove,
  replace,
  replaceTextIfUnchanged,
  transactionAcrossReconnects,
  updatePaths,
} from './records'
import {getUserID} from './signIn'
import {userIsSuperAdmin} from './staff'

// One member

// Only members themselves may read their whole record. Others may read some of its fields, such as `groups`, and the
// copies that the API maintains.
const cards = () => `/memberCards/${getDatabaseAppID()}`
const memberRecords = () => `/memberRecords/${getDatabaseAppID()}`
const memberDetails = () => `/memberDetails/${getDatabaseAppID()}`

const readCard = (uid: string) => read<MemberCard>(`${cards()}/${uid}`)

/**
 * Returns the paths of the copies that the signed-in member may read. What these contain about each member:
 * - for everybody in the app: names, account type, groups and privileges;
 * - for admins who manage payments: also contact data and the payment processor's customer id;
 * - for admins who manage members: everything but the inbox.
 */
async function readableMemberPaths() {
  const privileges: Privileges | null = userIsSuperAdmin() ? {ManageUsers: true} : await fetchUserPrivileges(false)
  if (privileges?.ManageUsers) return [memberRecords(), memberDetails()]
  return [privileges?.Commerce ? memberRecords() : cards()]
}

/**
 * Converts a member's record to an entry of a member list. Members write their own record, so an id or `isInvitation`
 * in it can't be trusted: the id is taken from the record's path.
 */
const toListedMember = (uid: string, record: Member, isInvitation = false): ListedMember => ({
  ...record,
  uid,
  isInvitation: isInvitation || undefined,
  isSuperAdmin: build.superAdminUserIDs.includes(uid),
})

/** What the signed-in member may read about a member or an invitation. */
export async function fetchUserByID(uid: string, isInvitation = false) {
  const isReadableRecord = isInvitation || uid === getUserID()
  const paths = isReadableRecord
    ? [ofMember('', uid, isInvitation)]
    : (await readableMemberPaths()).map(path => `${path}/${uid}`)
  const [record, details] = await Promise.all(paths.map(path => read<Member>(path)))
  return record ? toListedMember(uid, {...details, ...record}, isInvitation) : null
}

/**
 * The signed-in member's record without the inbox, or null if there is none. `withUID` adds the user's id, even if
 * there is no record.
 */
export async function fetchAllUserData(withUID = false): Promise<Member | null> {
  const uid = getUserID()
  if (!uid) return null
  const [record, tasks, homeScreenSettings] = await Promise.all([
    readWithout(ofMember(), 'notifications'),
    // These fields are also read separately, since the result of `readWithout` lacks the user's own latest changes for
    // a moment.
    read<Member['tasks']>(ofMember('tasks')),
    read<Member['homeScreenSettings']>(ofMember('homeScreenSettings')),
  ])
  const member = {...record, tasks: tasks ?? undefined, homeScreenSettings: homeScreenSettings ?? undefined}
  if (withUID) return {...member, uid}
  return Object.keys(record).length > 0 ? member : null
}

export async function fetchUserBasicProfileInfoByID(uid: string) {
  const card = await readCard(uid)
  return card && {firstName: card.firstName, lastName: card.lastName, type: card.type}
}

/** The privileges of the signed-in member: as a list of keys, or as stored. */
export function fetchUserPrivileges(asList?: true): Promise<PrivilegeKey[]>
export function fetchUserPrivileges(asList: false): Promise<Privileges | null>
export async function fetchUserPrivileges(asList = true) {
  const privileges = await read<Privileges>(ofMember('privileges'))
  return asList ? Object.keys(privileges ?? {}) : privileges
}

const [keepFieldSynced] = live((field: string) => ofMember(field))

/**
 * Keeps the signed-in member's record in the client's cache until the returned function is called, since most screens
 * read it.
 */
export function keepMemberSynced() {
  const unsubscribeFields = ['tasks', 'homeScreenSettings', 'privileges'].map(field => keepFieldSynced(field))
  const unsubscribeAll = [keepSyncedWithout(ofMember(), 'notifications'), ...unsubscribeFields]
  return () => {
    for (const unsubscribe of unsubscribeAll) unsubscribe()
  }
}

/**
 * Creates a function that reads a field of the signed-in member and passes its value to a callback: "" if there is no
 * member record, undefined if the field is missing.
 */
const fieldReader =
  <Field extends keyof Member>(field: Field) =>
  async (show: (value?: Member[Field] | '') => void) => {
    const member = await fetchAllUserData()
    show(member ? member[field] : '')
  }

// Despite their names, these functions don't subscribe to changes.
export const listenUserFirstName = fieldReader('firstName')
export const listenUserLastName = fieldReader('lastName')
export const listenUserYear = fieldReader('year')
export const listenUserSchoolID = fieldReader('schoolID')
export const listenUserEmail = fieldReader('email')
export const listenUserType = fieldReader('type')

/** Parts of a member's record that several admins may change, as live data. */
export const [subscribeToUserGroups] = live<Member['groups'], [uid?: string, isInvitation?: boolean]>((...target) =>
  ofMember('groups', ...target),
)
export const [subscribeToUserPrivileges] = live<Privileges, [uid?: string, isInvitation?: boolean]>((...target) =>
  ofMember('privileges', ...target),
)

// All members, and people who were invited

/** Sorted by first name, capital letters before small ones. */
const toMemberList = (members: Record<string, Member>, isInvitation = false) =>
  Object.entries(members)
    .map(([uid, member]) => toListedMember(uid, member, isInvitation))
    .sort((a, b) => compareStrings(a.firstName, b.firstName))

/**
 * Reads all members. The platform's staff are included:
 * - with `includeSuperAdmins`, if the signed-in user is one of them;
 * - with `alwaysIncludeStaff`, for everybody.
 */
export async function fetchAllUsers(includeSuperAdmins = true, alwaysIncludeStaff = false) {
  const showStaff = alwaysIncludeStaff || (includeSuperAdmins && userIsSuperAdmin())
  const paths = await readableMemberPaths()
  const [members, details] = await Promise.all(paths.map(path => read<Record<string, Member>>(path)))
  if (!members) return null
  const completeRecords = Object.entries(members).map(([uid, record]) => [uid, {...details?.[uid], ...record}])
  return toMemberList(Object.fromEntries(completeRecords)).filter(({isSuperAdmin}) => showStaff || !isSuperAdmin)
}

const [subscribeToCard] = live(
  (uid: string) => `${cards()}/${uid}`,
  (card: MemberCard | null) => card !== null,
)

/**
 * Live value: whether this person is still in the app. Never calls back for staff, since they can get messages without
 * being members.
 */
export const subscribeToIsMember = (uid: string, show: Listener<boolean>): LiveSubscription<boolean> =>
  build.superAdminUserIDs.includes(uid) ? () => {} : subscribeToCard(uid, show)

/** Names of these members, by their ids. */
export async function fetchUserNames(uids: string[]) {
  const members = await Promise.all(uids.map(async uid => [uid, (await readCard(uid)) ?? {}] as const))
  return Object.fromEntries(members) as Record<string, Partial<MemberCard>>
}

export async function fetchAllUserInvitations() {
  const invitations = await read<Record<string, Member>>(inApp('userInvitations/users'))
  return invitations && toMemberList(invitations, true)
}

// Changes that admins make to a member or an invitation. For an invitation, `uid` is its key

/**
 * Returns the update for a member who loses the privilege to set everybody's default screens. If the app uses this
 * member's home screen as the default, the update ends that.
 */
async function endOfDefaultHome(uid: string) {
  const configPath = inApp('content/globalConfig/defaultPortalsConfig')
  return (await read<string>(`${configPath}/userToTrack`)) === uid ? {[configPath]: null} : {}
}

type MemberChange<Value> = (value: Value, uid?: string | null, isInvitation?: boolean) => Promise<void>

async function setFields(fields: Parameters<typeof merge>[1], uid?: string | null, isInvitation = false) {
  if (uid) await merge(ofMember('', uid, isInvitation), fields)
}

export const setUserName = (firstName: string, lastName: string, uid?: string | null, isInvitation = false) =>
  setFields({firstName, lastName}, uid, isInvitation)

export const setUserPhoneNumber: MemberChange<string> = (phoneNumber, ...target) => setFields({phoneNumber}, ...target)

/**
 * Path of the admins' note about a member. The member must not read it, so it is stored in the details that only admins
 * read.
 */
export const internalAdminNotePath = (uid: string, isInvitation?: boolean) =>
  isInvitation ? ofMember('internalAdminNote', uid, true) : `${memberDetails()}/${uid}/internalAdminNote`

export const fetchUserInternalAdminNote = async (uid: string, isInvitation?: boolean) =>
  (await read<string>(internalAdminNotePath(uid, isInvitation))) ?? ''

/**
 * Stores the admins' note about a member. `seen` is the text that the admin saw before editing it. If another admin has
 * changed the note since then, nothing is stored and `success` is false. Without `seen`, the note is always replaced.
 */
export const setUserInternalAdminNote = async (
  note: string,
  uid: string,
  isInvitation = false,
  seen?: string,
  path = internalAdminNotePath(uid, isInvitation),
) => {
  if (seen !== undefined) return replaceTextIfUnchanged(path, note, seen)
  await replace(path, note)
  return {success: true}
}

type NotificationPrivilege = NonNullable<Privileges['PushNotifications']>

const notificationPrivilegePath = (uid: string, isInvitation?: boolean) =>
  ofMember('privileges/PushNotifications', uid, isInvitation)

/** Grants or revokes one privilege. The others stay as they are. */
export async function setUserPrivilege(
  key: PrivilegeKey,
  isGranted: boolean,
  uid?: string | null,
  isInvitation = false,
) {
  if (!uid) return
  if (key === 'PushNotifications' && isGranted) {
    // Another admin may have granted it with limits meanwhile: those stay.
    await transactionAcrossReconnects<NotificationPrivilege>(
      notificationPrivilegePath(uid, isInvitation),
      stored => stored ?? true,
    )
    return
  }
  const change = {[ofMember(`privileges/${key}`, uid, isInvitation)]: isGranted || null}
  const endsDefaultHome = key === 'EditDefaultPortals' && !isGranted && !isInvitation
  await updatePaths({...change, ...(endsDefaultHome && (await endOfDefaultHome(uid)))})
}

/**
 * Changes whom a member may notify. This is a transaction on the whole privilege: writing a single limit would grant it
 * again if another admin had just revoked it.
 */
export async function limitUserNotifications(
  limit: (stored: NotificationPrivilege) => NotificationPrivilege,
  uid?: string | null,
  isInvitation = false,
) {
  if (uid)
    await transactionAcrossReconnects<NotificationPrivilege>(
      notificationPrivilegePath(uid, isInvitation),
      stored => stored && limit(stored),
    )
}

/** Replaces all privileges, including those that others have changed meanwhile. */
export const setUserPrivileges: MemberChange<Privileges | null> = async (privileges, uid, isInvitation) => {
  if (!uid) return
  const change = {[ofMember('privileges', uid, isInvitation)]: privileges}
  const endsDefaultHome = !isInvitation && !privileges?.EditDefaultPortals
  await updatePaths({...change, ...(endsDefaultHome && (await endOfDefaultHome(uid)))})
}

export const setUserType: MemberChange<string | null> = (type, uid = getUserID(), isInvitation) =>
  setFields({type}, uid, isInvitation)

/** Ids of the groups that the signed-in member is in. */
export const getActiveUserGroups = async () => Object.keys((await read<Member['groups']>(ofMember('groups'))) ?? {})

/** Replaces all groups, including those that others have changed meanwhile. */
export const setUserGroups: MemberChange<string[]> = async (groupIDs, uid = getUserID(), isInvitation) => {
  if (uid) await replace(ofMember('groups', uid, isInvitation), Object.fromEntries(groupIDs.map(id => [id, true])))
}

/** Adds a member to a group, or removes them from it. */
export const setUserGroup = (groupID: string, isMember: boolean, uid = getUserID(), isInvitation = false) =>
  setFields({[`groups/${groupID}`]: isMember || null}, uid, isInvitation)

export async function setUserInvitationEmail(email?: string, invitationKey?: string) {
  if (email) await setFields({email}, invitationKey, true)
}

/**
 * Ends a membership of this app, or withdraws an invitation. The server also removes everything that depends on it; the
 * user's account stays.
 */
export async function deleteUser(uid?: string | null, isInvitation = false) {
  if (uid) await remove(ofMember('', uid, isInvitation))
}

// Data that the signed-in member writes. `anytime` is for writes that do no harm when they arrive late

export const setUserSchoolID = (schoolID: string) => anytime.merge(ofMember(), {schoolID})

export const setUserSavedFormAnswers = (formKey: string, answers: Record<string, unknown>) =>
  anytime.merge(ofMember(`savedFormAnswers/${formKey}`), answers)

/** Stores the time of the member's last visit to the home screen ("root"). */
export const setLastViewedRootAtTimestamp = () =>
  anytime.merge(ofMember(), {lastViewedRootAtTimestamp: new Date().toISOString()})

export const incrementUserSessionCount = () => incrementAt(ofMember('analytics/sessionCount'))
