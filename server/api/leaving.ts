import type {AppMetadata, GlobalConfig, Member} from '#/core/records'
import type {ActivityFeed} from '#/data/activityFeeds'
import type {Chat} from '#/data/chats'
import {type Node, nodeAt, plainOf} from '../database/node.ts'
import type {Write} from '../database/tree.ts'
import {type Changes, type Records, read, readAll} from '../records.ts'
import {invitationRemoval, invitationsOf} from './invitations.ts'
import {removeSchoolLinks} from './partner/connection.ts'
import {changedMembers, hasJoined, isStaff, membersOf} from './privileges.ts'
import {unlocksPath} from './unlocks.ts'

type Leavers = ReadonlySet<string>

/**
 * Finds the members whom these writes have removed, and groups them by app. Instead of deleting a member's record as a
 * whole, an admin can also delete each of its fields, in one update.
 */
function leaversIn(records: Records, writes: Pick<Write, 'keys'>[], before: Node) {
  const leavers = new Map<string, Set<string>>()
  for (const {appID, uid, below} of changedMembers(writes)) {
    const email = ['apps', appID, 'users', uid, 'email']
    // Each member's record has an e-mail address. Staff who haven't joined may have a record without one, for example
    // with only an inbox. Deleting a field of such a record removes nobody.
    if (records.get(email.join('/')) || (below.length > 0 && !nodeAt(before, email))) continue
    leavers.set(appID, (leavers.get(appID) ?? new Set()).add(uid))
  }
  return leavers
}

/**
 * Removes former members from the subscribers of feeds, the members of group chats and the editors of screens.
 * Otherwise they would have all this again if they join again. Staff stay in these lists, since they can use an app
 * without joining it.
 *
 * If the app used a former member's home screen as the default for new members, that ends, too.
 */
function removeFromLists(records: Records, appID: string, leavers: Leavers) {
  const app = `/apps/${appID}`
  const changes: Changes = {}
  const removeFrom = (path: string, uids: object = {}) => {
    for (const uid of Object.keys(uids)) {
      if (leavers.has(uid) && !isStaff(uid)) changes[`${app}/${path}/${uid}`] = null
    }
  }
  const feeds = readAll<ActivityFeed>(records, `${app}/activityFeeds`)
  for (const [id, {subscribers}] of Object.entries(feeds)) removeFrom(`activityFeeds/${id}/subscribers`, subscribers)
  const screens = readAll<{editors?: object}>(records, `${app}/content/allPortals/admins`)
  for (const [id, {editors}] of Object.entries(screens)) removeFrom(`content/allPortals/admins/${id}/editors`, editors)
  const chats = readAll<Chat>(records, `${app}/chats`)
  for (const [id, {members = {}}] of Object.entries(chats)) {
    // A chat of two people keeps both. It continues if the person joins again.
    if (Object.keys(members).length > 2) removeFrom(`chats/${id}/members`, members)
  }
  const defaultHomePath = `${app}/content/globalConfig/defaultPortalsConfig`
  const {userToTrack = ''} = read<NonNullable<GlobalConfig['defaultPortalsConfig']>>(records, defaultHomePath) ?? {}
  if (leavers.has(userToTrack)) changes[defaultHomePath] = null
  return changes
}

/**
 * Removes invitations that former members had never used. With these, they could get into a private app again, and get
 * privileges.
 */
function removeInvitations(records: Records, appID: string, leavers: Leavers, before: Node) {
  const members = [...leavers].map(uid => plainOf(nodeAt(before, ['apps', appID, 'users', uid])) as Member | null)
  // An interrupted sign-up still needs its invitation.
  const emails = new Set(members.filter(hasJoined).map(({email}) => `${email}`.toLowerCase()))
  const invitations = invitationsOf(records, appID)
  const unused = Object.keys(invitations).filter(key => emails.has(`${invitations[key]?.email}`.toLowerCase()))
  return invitationRemoval(records, appID, unused)
}

/**
 * Finds a new owner if the creator of an app was removed: the admin with the privilege `ManageUsers` who joined first.
 * Staff are chosen only if nobody else has this privilege. If no member has it, the creator stays the owner, since
 * nobody could ever take over an app without an owner.
 */
function handOver(records: Records, appID: string, leavers: Leavers): Changes {
  const entry = `/appsMetadata/${appID}`
  const {creator = ''} = read<AppMetadata>(records, entry) ?? {}
  if (!leavers.has(creator)) return {}
  // Sorts staff last, and others by the time at which they joined.
  const rank = ([uid, {createdAtTimestamp = ''}]: [string, Member]) => `${Number(isStaff(uid))}${createdAtTimestamp}`
  const managers = membersOf(records, appID).filter(([, {privileges}]) => privileges?.ManageUsers)
  const [newOwner] = managers.sort((a, b) => (rank(a) < rank(b) ? -1 : 1))
  return newOwner ? {[`${entry}/creator`]: newOwner[0]} : {}
}

/**
 * Ends everything that depends on a membership, in the same transaction that removes the member. One update may remove
 * thousands of people, so each of the app's lists is searched only once for all of them.
 */
export function cleanUpAfterRemovedMembers(records: Records, writes: Pick<Write, 'keys'>[], before: Node) {
  for (const [appID, leavers] of leaversIn(records, writes, before)) {
    records.update({
      // To join again, they have to show a passcode or an invitation again.
      ...Object.fromEntries([...leavers].map(uid => [unlocksPath(appID, uid), null])),
      ...removeFromLists(records, appID, leavers),
      ...removeInvitations(records, appID, leavers, before),
      ...removeSchoolLinks(records, appID, leavers),
      ...handOver(records, appID, leavers),
    })
  }
}
