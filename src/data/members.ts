import type {PrivilegeKey} from '#/core/adminPrivileges'
import {getDatabaseAppID} from '#/core/currentApp'
import type {Ending, Listener} from '#/core/listening'
import type {ListedMember, Member, MemberCard, Privileges} from '#/core/records'
import {compareTexts} from '#/core/text'
import {build} from '#build/build'
import {inApp, ofMember} from './paths'
import {
  anytime,
  changeSurely,
  countUp,
  keepWithout,
  live,
  merge,
  read,
  readWithout,
  remove,
  replace,
  replaceText,
  together,
} from './records'
import {getUserID} from './signIn'
import {userIsSuperAdmin} from './staff'

// One member

// A member's own record is for them alone. The API keeps copies of what others of the app may know.
const cards = () => `/memberCards/${getDatabaseAppID()}`
const memberRecords = () => `/memberRecords/${getDatabaseAppID()}`
const memberDetails = () => `/memberDetails/${getDatabaseAppID()}`

const readCard = (uid: string) => read<MemberCard>(`${cards()}/${uid}`)

/**
 * Where the signed-in member finds the others. Whoever manages payments sees who pays and how they are reached, and
 * whoever manages members all but the inbox.
 */
async function placesOfMembers() {
  const rights: Privileges | null = userIsSuperAdmin() ? {ManageUsers: true} : await fetchUserPrivileges(false)
  if (rights?.ManageUsers) return [memberRecords(), memberDetails()]
  return [rights?.Commerce ? memberRecords() : cards()]
}

/**
 * Who a record is about, its place alone says. People write their own, where somebody else's id may stand, or that it is
 * an invitation.
 */
const placed = (uid: string, record: Member, isInvitation = false): ListedMember => ({
  ...record,
  uid,
  isInvitation: isInvitation || undefined,
  isSuperAdmin: build.superAdminUserIDs.includes(uid),
})

/** What the signed-in member may know of somebody, or of an invitation. */
export async function fetchUserByID(uid: string, isInvitation = false) {
  const isWhole = isInvitation || uid === getUserID()
  const places = isWhole
    ? [ofMember('', uid, isInvitation)]
    : (await placesOfMembers()).map(members => `${members}/${uid}`)
  const [record, details] = await Promise.all(places.map(place => read<Member>(place)))
  return record ? placed(uid, {...details, ...record}, isInvitation) : null
}

/** The signed-in member's record without the inbox, or null. With the uid there is always one for who is signed in. */
export async function fetchAllUserData(withUID = false): Promise<Member | null> {
  const uid = getUserID()
  if (!uid) return null
  const [record, tasks, homeScreenSettings] = await Promise.all([
    readWithout(ofMember(), 'notifications'),
    // Read by themselves, these have the person's own changes at once. The record without its inbox gets them later.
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

/** What the signed-in member may do: as a list of keys, or as it is stored. */
export function fetchUserPrivileges(asList?: true): Promise<PrivilegeKey[]>
export function fetchUserPrivileges(asList: false): Promise<Privileges | null>
export async function fetchUserPrivileges(asList = true) {
  const privileges = await read<Privileges>(ofMember('privileges'))
  return asList ? Object.keys(privileges ?? {}) : privileges
}

const [keepPart] = live((part: string) => ofMember(part))

/** Most screens read the signed-in member's record: so it stays at hand, until the returned function is called. */
export function keepMemberAtHand() {
  const parts = ['tasks', 'homeScreenSettings', 'privileges'].map(part => keepPart(part))
  const ends = [keepWithout(ofMember(), 'notifications'), ...parts]
  return () => {
    for (const end of ends) end()
  }
}

/** Tells one field once: "" without a member record, nothing when the record lacks it. */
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

/** What several admins change about somebody, as it is by now. */
export const [subscribeToUserGroups] = live<Member['groups'], [uid?: string, isInvitation?: boolean]>((...whose) =>
  ofMember('groups', ...whose),
)
export const [subscribeToUserPrivileges] = live<Privileges, [uid?: string, isInvitation?: boolean]>((...whose) =>
  ofMember('privileges', ...whose),
)

// All members, and people who were invited

/** By first name, capitals before small letters. */
const listed = (members: Record<string, Member>, isInvitation = false) =>
  Object.entries(members)
    .map(([uid, member]) => placed(uid, member, isInvitation))
    .sort((a, b) => compareTexts(a.firstName, b.firstName))

/** The platform's staff see each other in the list; others don't see them, unless always asked for. */
export async function fetchAllUsers(includeSuperAdmins = true, alwaysIncludeThem = false) {
  const showStaff = alwaysIncludeThem || (includeSuperAdmins && userIsSuperAdmin())
  const places = await placesOfMembers()
  const [members, details] = await Promise.all(places.map(place => read<Record<string, Member>>(place)))
  if (!members) return null
  const whole = Object.entries(members).map(([uid, record]) => [uid, {...details?.[uid], ...record}])
  return listed(Object.fromEntries(whole)).filter(({isSuperAdmin}) => showStaff || !isSuperAdmin)
}

const [subscribeToCard] = live(
  (uid: string) => `${cards()}/${uid}`,
  (card: MemberCard | null) => card !== null,
)

/** Whether somebody is still in the app. Nothing is heard of staff, who are written to without joining. */
export const subscribeToCanBeWrittenTo = (uid: string, show: Listener<boolean>): Ending<boolean> =>
  build.superAdminUserIDs.includes(uid) ? () => {} : subscribeToCard(uid, show)

/** What these members are called, by their ids. */
export async function fetchUserNames(uids: string[]) {
  const members = await Promise.all(uids.map(async uid => [uid, (await readCard(uid)) ?? {}] as const))
  return Object.fromEntries(members) as Record<string, Partial<MemberCard>>
}

export async function fetchAllUserInvitations() {
  const invitations = await read<Record<string, Member>>(inApp('userInvitations/users'))
  return invitations && listed(invitations, true)
}

// Changes that admins make: to a member, or to an invitation by its key

/** For members who lose the right: the change after which others no longer get their home screen. */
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

/** That of a member isn't for the member: it stands among the details that admins read. */
const noteOf = (uid: string, isInvitation?: boolean) =>
  isInvitation ? ofMember('internalAdminNote', uid, true) : `${memberDetails()}/${uid}/internalAdminNote`

export const fetchUserInternalAdminNote = async (uid: string, isInvitation?: boolean) =>
  (await read<string>(noteOf(uid, isInvitation))) ?? ''

/** With `seen`, the note is stored only where that text still stands: `success` tells. */
export const setUserInternalAdminNote = async (note: string, uid: string, isInvitation = false, seen?: string) => {
  if (seen !== undefined) return replaceText(noteOf(uid, isInvitation), note, seen)
  await replace(noteOf(uid, isInvitation), note)
  return {success: true}
}

type NotificationRight = NonNullable<Privileges['PushNotifications']>

const notificationRight = (uid: string, isInvitation?: boolean) =>
  ofMember('privileges/PushNotifications', uid, isInvitation)

/** Gives one right, or takes it away. The others stay as they are by now. */
export async function setUserPrivilege(key: PrivilegeKey, isHeld: boolean, uid?: string | null, isInvitation = false) {
  if (!uid) return
  if (key === 'PushNotifications' && isHeld) {
    // A colleague may have given it within limits meanwhile.
    await changeSurely<NotificationRight>(notificationRight(uid, isInvitation), held => held ?? true)
    return
  }
  const mayUnfollow = key === 'EditDefaultPortals' && !isHeld && !isInvitation
  const unfollowed = mayUnfollow && (await unfollowing(uid))
  await together({[ofMember(`privileges/${key}`, uid, isInvitation)]: isHeld || null, ...unfollowed})
}

/** Changes whom somebody may notify. It is one value, since a part of it counts as the right: withdrawn, it stays so. */
export async function limitUserNotifications(
  next: (held: NotificationRight) => NotificationRight,
  uid?: string | null,
  isInvitation = false,
) {
  if (uid) await changeSurely<NotificationRight>(notificationRight(uid, isInvitation), held => held && next(held))
}

/** Replaces all of them, also those that others have given or withdrawn meanwhile. */
export const setUserPrivileges: Change<Privileges | null> = async (privileges, uid, isInvitation) => {
  if (!uid) return
  const unfollowed = !isInvitation && !privileges?.EditDefaultPortals && (await unfollowing(uid))
  await together({[ofMember('privileges', uid, isInvitation)]: privileges, ...unfollowed})
}

export const setUserType: Change<string | null> = (type, uid = getUserID(), isInvitation) =>
  setFields({type}, uid, isInvitation)

/** The groups that the signed-in member is in. */
export const getActiveUserGroups = async () => Object.keys((await read<Member['groups']>(ofMember('groups'))) ?? {})

/** Replaces all of them, also those that others have changed meanwhile. */
export const setUserGroups: Change<string[]> = async (groupIDs, uid = getUserID(), isInvitation) => {
  if (uid) await replace(ofMember('groups', uid, isInvitation), Object.fromEntries(groupIDs.map(id => [id, true])))
}

/** Puts somebody into a group, or takes them out of it. */
export const setUserGroup = (groupID: string, isIn: boolean, uid = getUserID(), isInvitation = false) =>
  setFields({[`groups/${groupID}`]: isIn || null}, uid, isInvitation)

export async function setUserInvitationEmail(email?: string, invitationKey?: string) {
  if (email) await setFields({email}, invitationKey, true)
}

/** Ends the membership of this app, or takes an invitation back. What hangs on it goes too; the person's account stays. */
export async function deleteUser(uid?: string | null, isInvitation = false) {
  if (uid) await remove(ofMember('', uid, isInvitation))
}

// What the signed-in member leaves behind

export const setUserSchoolID = (schoolID: string) => anytime.merge(ofMember(), {schoolID})

export const setUserSavedFormAnswers = (formKey: string, answers: Record<string, unknown>) =>
  anytime.merge(ofMember(`savedFormAnswers/${formKey}`), answers)

export const setLastViewedRootAtTimestamp = () =>
  anytime.merge(ofMember(), {lastViewedRootAtTimestamp: new Date().toISOString()})

export const incrementUserSessionCount = () => countUp(ofMember('analytics/sessionCount'))
