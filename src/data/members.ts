import type {PrivilegeKey} from '#/core/adminPrivileges'
import {getDatabaseAppID} from '#/core/currentApp'
import type {Listener, Unsubscribe} from '#/core/listening'
import type {ListedMember, Member, MemberCard, Privileges} from '#/core/records'
import {compareTexts} from '#/core/text'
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
  replaceText,
  retryTransaction,
  updatePaths,
} from './records'
import {getUserID} from './signIn'
import {userIsSuperAdmin} from './staff'

// One member

// A member's own record is readable only by that member. The API maintains copies with what others in the app may read.
const cards = () => `/memberCards/${getDatabaseAppID()}`
const memberRecords = () => `/memberRecords/${getDatabaseAppID()}`
const memberDetails = () => `/memberDetails/${getDatabaseAppID()}`

const readCard = (uid: string) => read<MemberCard>(`${cards()}/${uid}`)

/**
 * Which copies of the members' records the signed-in member may read:
 * - admins who manage members: everything but the inbox;
 * - admins who manage payments: also who pays, and how to reach them;
 * - others: names and account types.
 */
async function placesOfMembers() {
  const rights: Privileges | null = userIsSuperAdmin() ? {ManageUsers: true} : await fetchUserPrivileges(false)
  if (rights?.ManageUsers) return [memberRecords(), memberDetails()]
  return [rights?.Commerce ? memberRecords() : cards()]
}

/**
 * Takes the id from the record's path. Members write their own record, so an id or `isInvitation` in it can't be
 * trusted.
 */
const placed = (uid: string, record: Member, isInvitation = false): ListedMember => ({
  ...record,
  uid,
  isInvitation: isInvitation || undefined,
  isSuperAdmin: build.superAdminUserIDs.includes(uid),
})

/** What the signed-in member may read about a member or an invitation. */
export async function fetchUserByID(uid: string, isInvitation = false) {
  const isWhole = isInvitation || uid === getUserID()
  const paths = isWhole
    ? [ofMember('', uid, isInvitation)]
    : (await placesOfMembers()).map(members => `${members}/${uid}`)
  const [record, details] = await Promise.all(paths.map(path => read<Member>(path)))
  return record ? placed(uid, {...details, ...record}, isInvitation) : null
}

/** The signed-in member's record without the inbox, or null. With `withUID` it is never null for a signed-in user. */
export async function fetchAllUserData(withUID = false): Promise<Member | null> {
  const uid = getUserID()
  if (!uid) return null
  const [record, tasks, homeScreenSettings] = await Promise.all([
    readWithout(ofMember(), 'notifications'),
    // Read separately, since these then include the user's own changes at once. The record without its inbox gets them
    // later.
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

const [keepPart] = live((part: string) => ofMember(part))

/**
 * Keeps the signed-in member's record in the client's cache until the returned function is called, since most screens
 * read it.
 */
export function keepMemberSynced() {
  const parts = ['tasks', 'homeScreenSettings', 'privileges'].map(part => keepPart(part))
  const ends = [keepSyncedWithout(ofMember(), 'notifications'), ...parts]
  return () => {
    for (const end of ends) end()
  }
}

/** Calls back once with one field: "" if there is no member record, undefined if the field is missing. */
const tell =
  <Field extends keyof Member>(field: Field) =>
  async (show: (value?: Member[Field] | '') => void) => {
    const member = await fetchAllUserData()
    show(member ? member[field] : '')
  }

export const listenUserFirstName = tell('firstName')
export const listenUserLastName = tell('lastName')
export const listenUserYear = tell('year')
export const listenUserSchoolID = tell('schoolID')
export const listenUserEmail = tell('email')
export const listenUserType = tell('type')

/** Parts of a member's record that several admins may change, as live data. */
export const [subscribeToUserGroups] = live<Member['groups'], [uid?: string, isInvitation?: boolean]>((...whose) =>
  ofMember('groups', ...whose),
)
export const [subscribeToUserPrivileges] = live<Privileges, [uid?: string, isInvitation?: boolean]>((...whose) =>
  ofMember('privileges', ...whose),
)

// All members, and people who were invited

/** Sorted by first name, capital letters before small ones. */
const listed = (members: Record<string, Member>, isInvitation = false) =>
  Object.entries(members)
    .map(([uid, member]) => placed(uid, member, isInvitation))
    .sort((a, b) => compareTexts(a.firstName, b.firstName))

/** The platform's staff are listed only for each other, unless `alwaysIncludeThem` is set. */
export async function fetchAllUsers(includeSuperAdmins = true, alwaysIncludeThem = false) {
  const showStaff = alwaysIncludeThem || (includeSuperAdmins && userIsSuperAdmin())
  const paths = await placesOfMembers()
  const [members, details] = await Promise.all(paths.map(path => read<Record<string, Member>>(path)))
  if (!members) return null
  const whole = Object.entries(members).map(([uid, record]) => [uid, {...details?.[uid], ...record}])
  return listed(Object.fromEntries(whole)).filter(({isSuperAdmin}) => showStaff || !isSuperAdmin)
}

const [subscribeToCard] = live(
  (uid: string) => `${cards()}/${uid}`,
  (card: MemberCard | null) => card !== null,
)

/**
 * Whether this person is still in the app. Never calls back for staff: they can be written to without being members.
 */
export const subscribeToCanBeWrittenTo = (uid: string, show: Listener<boolean>): Unsubscribe<boolean> =>
  build.superAdminUserIDs.includes(uid) ? () => {} : subscribeToCard(uid, show)

/** Names of these members, by their ids. */
export async function fetchUserNames(uids: string[]) {
  const members = await Promise.all(uids.map(async uid => [uid, (await readCard(uid)) ?? {}] as const))
  return Object.fromEntries(members) as Record<string, Partial<MemberCard>>
}

export async function fetchAllUserInvitations() {
  const invitations = await read<Record<string, Member>>(inApp('userInvitations/users'))
  return invitations && listed(invitations, true)
}

// Changes that admins make: to a member, or to an invitation by its key

/** For members who lose this privilege: the update that ends the use of their home screen as everybody's default. */
async function unfollowing(uid: string) {
  const followed = inApp('content/globalConfig/defaultPortalsConfig')
  return (await read<string>(`${followed}/userToTrack`)) === uid ? {[followed]: null} : {}
}

type Change<Value> = (value: Value, uid?: string | null, isInvitation?: boolean) => Promise<void>

async function setFields(fields: Parameters<typeof merge>[1], uid?: string | null, isInvitation = false) {
  if (uid) await merge(ofMember('', uid, isInvitation), fields)
}

export const setUserName = (firstName: string, lastName: string, uid?: string | null, isInvitation = false) =>
  setFields({firstName, lastName}, uid, isInvitation)

export const setUserPhoneNumber: Change<string> = (phoneNumber, ...whose) => setFields({phoneNumber}, ...whose)

/** A member must not read the admins' note about them, so it is stored in the details that only admins read. */
const noteOf = (uid: string, isInvitation?: boolean) =>
  isInvitation ? ofMember('internalAdminNote', uid, true) : `${memberDetails()}/${uid}/internalAdminNote`

export const fetchUserInternalAdminNote = async (uid: string, isInvitation?: boolean) =>
  (await read<string>(noteOf(uid, isInvitation))) ?? ''

/** With `seen`, stores the note only if that text is still there. `success` tells whether it was. */
export const setUserInternalAdminNote = async (note: string, uid: string, isInvitation = false, seen?: string) => {
  if (seen !== undefined) return replaceText(noteOf(uid, isInvitation), note, seen)
  await replace(noteOf(uid, isInvitation), note)
  return {success: true}
}

type NotificationRight = NonNullable<Privileges['PushNotifications']>

const notificationRight = (uid: string, isInvitation?: boolean) =>
  ofMember('privileges/PushNotifications', uid, isInvitation)

/** Grants or revokes one privilege. The others stay as they are. */
export async function setUserPrivilege(key: PrivilegeKey, isHeld: boolean, uid?: string | null, isInvitation = false) {
  if (!uid) return
  if (key === 'PushNotifications' && isHeld) {
    // Another admin may have granted it with limits meanwhile: those stay.
    await retryTransaction<NotificationRight>(notificationRight(uid, isInvitation), held => held ?? true)
    return
  }
  const mayUnfollow = key === 'EditDefaultPortals' && !isHeld && !isInvitation
  const unfollowed = mayUnfollow && (await unfollowing(uid))
  await updatePaths({[ofMember(`privileges/${key}`, uid, isInvitation)]: isHeld || null, ...unfollowed})
}

/**
 * Changes whom a member may notify. This is a transaction on the whole privilege: writing a single limit would grant it
 * again if another admin had just revoked it.
 */
export async function limitUserNotifications(
  next: (held: NotificationRight) => NotificationRight,
  uid?: string | null,
  isInvitation = false,
) {
  if (uid) await retryTransaction<NotificationRight>(notificationRight(uid, isInvitation), held => held && next(held))
}

/** Replaces all privileges, including those that others have changed meanwhile. */
export const setUserPrivileges: Change<Privileges | null> = async (privileges, uid, isInvitation) => {
  if (!uid) return
  const unfollowed = !isInvitation && !privileges?.EditDefaultPortals && (await unfollowing(uid))
  await updatePaths({[ofMember('privileges', uid, isInvitation)]: privileges, ...unfollowed})
}

export const setUserType: Change<string | null> = (type, uid = getUserID(), isInvitation) =>
  setFields({type}, uid, isInvitation)

/** Ids of the groups that the signed-in member is in. */
export const getActiveUserGroups = async () => Object.keys((await read<Member['groups']>(ofMember('groups'))) ?? {})

/** Replaces all groups, including those that others have changed meanwhile. */
export const setUserGroups: Change<string[]> = async (groupIDs, uid = getUserID(), isInvitation) => {
  if (uid) await replace(ofMember('groups', uid, isInvitation), Object.fromEntries(groupIDs.map(id => [id, true])))
}

/** Adds a member to a group, or removes them from it. */
export const setUserGroup = (groupID: string, isIn: boolean, uid = getUserID(), isInvitation = false) =>
  setFields({[`groups/${groupID}`]: isIn || null}, uid, isInvitation)

export async function setUserInvitationEmail(email?: string, invitationKey?: string) {
  if (email) await setFields({email}, invitationKey, true)
}

/**
 * Ends a membership of this app, or withdraws an invitation. Everything that depends on it is removed as well; the
 * user's account stays.
 */
export async function deleteUser(uid?: string | null, isInvitation = false) {
  if (uid) await remove(ofMember('', uid, isInvitation))
}

// Data that the signed-in member writes

export const setUserSchoolID = (schoolID: string) => anytime.merge(ofMember(), {schoolID})

export const setUserSavedFormAnswers = (formKey: string, answers: Record<string, unknown>) =>
  anytime.merge(ofMember(`savedFormAnswers/${formKey}`), answers)

export const setLastViewedRootAtTimestamp = () =>
  anytime.merge(ofMember(), {lastViewedRootAtTimestamp: new Date().toISOString()})

export const incrementUserSessionCount = () => incrementAt(ofMember('analytics/sessionCount'))
