import type {AppMetadata, GlobalConfig, Member} from '#/core/records'
import type {ActivityFeed} from '#/data/activityFeeds'
import type {Chat} from '#/data/chats'
import {type Node, nodeAt, plainOf} from '../database/node.ts'
import type {Write} from '../database/tree.ts'
import {type Changes, type Records, read, readAll} from '../records.ts'
import {invitationsOf, withdrawal} from './invitations.ts'
import {openedTo} from './opened.ts'
import {endLinks} from './partner/connection.ts'
import {hasJoined, isStaff, membersIn, membersOf} from './rights.ts'

type Leavers = ReadonlySet<string>

/** Whom these writes have removed, by their apps: also who has taken the own record away bit by bit. */
function leaversIn(records: Records, writes: Pick<Write, 'keys'>[], before: Node) {
  const leavers = new Map<string, Set<string>>()
  for (const {appID, uid, below} of membersIn(writes)) {
    const email = ['apps', appID, 'users', uid, 'email']
    // Staff are written to without joining.
    if (records.get(email.join('/')) || (below.length > 0 && !nodeAt(before, email))) continue
    leavers.set(appID, (leavers.get(appID) ?? new Set()).add(uid))
  }
  return leavers
}

/**
 * Whoever has left an app follows none of its feeds and groups and edits none of its screens, also after coming back.
 * Nobody's home screen follows theirs.
 */
function endFollowing(records: Records, appID: string, leavers: Leavers) {
  const app = `/apps/${appID}`
  const changes: Changes = {}
  const end = (place: string, uids: object = {}) => {
    for (const uid of Object.keys(uids)) {
      if (leavers.has(uid) && !isStaff(uid)) changes[`${app}/${place}/${uid}`] = null
    }
  }
  const feeds = readAll<ActivityFeed>(records, `${app}/activityFeeds`)
  for (const [id, {subscribers}] of Object.entries(feeds)) end(`activityFeeds/${id}/subscribers`, subscribers)
  const screens = readAll<{editors?: object}>(records, `${app}/content/allPortals/admins`)
  for (const [id, {editors}] of Object.entries(screens)) end(`content/allPortals/admins/${id}/editors`, editors)
  const chats = readAll<Chat>(records, `${app}/chats`)
  for (const [id, {members = {}}] of Object.entries(chats)) {
    // What two have written to each other stays with both.
    if (Object.keys(members).length > 2) end(`chats/${id}/members`, members)
  }
  const followed = `${app}/content/globalConfig/defaultPortalsConfig`
  const {userToTrack = ''} = read<NonNullable<GlobalConfig['defaultPortalsConfig']>>(records, followed) ?? {}
  if (leavers.has(userToTrack)) changes[followed] = null
  return changes
}

/** An invitation that its person joined without would bring its rights, and open a private app to them, once more. */
function endInvitations(records: Records, appID: string, leavers: Leavers, before: Node) {
  const members = [...leavers].map(uid => plainOf(nodeAt(before, ['apps', appID, 'users', uid])) as Member | null)
  // A sign-up that broke off needs its invitation again.
  const addresses = new Set(members.filter(hasJoined).map(({email}) => `${email}`.toLowerCase()))
  const invitations = invitationsOf(records, appID)
  const theirs = Object.keys(invitations).filter(key => addresses.has(`${invitations[key]?.email}`.toLowerCase()))
  return withdrawal(records, appID, theirs)
}

/**
 * An app whose creator was removed belongs to whoever has managed its members longest, and to the platform's staff last.
 * Where nobody else does, it stays the creator's: otherwise it would be nobody's for good.
 */
function handOver(records: Records, appID: string, leavers: Leavers): Changes {
  const entry = `/appsMetadata/${appID}`
  const {creator = ''} = read<AppMetadata>(records, entry) ?? {}
  if (!leavers.has(creator)) return {}
  const rank = ([uid, {createdAtTimestamp = ''}]: [string, Member]) => `${Number(isStaff(uid))}${createdAtTimestamp}`
  const managers = membersOf(records, appID).filter(([, {privileges}]) => privileges?.ManageUsers)
  const [heir] = managers.sort((a, b) => (rank(a) < rank(b) ? -1 : 1))
  return heir ? {[`${entry}/creator`]: heir[0]} : {}
}

/**
 * In the very step that removes people, what hangs on their membership goes. One update may remove thousands, so each of
 * an app's lists is gone through once for all of them.
 */
export function endMembership(records: Records, writes: Pick<Write, 'keys'>[], before: Node) {
  for (const [appID, leavers] of leaversIn(records, writes, before)) {
    records.update({
      // They need a code again.
      ...Object.fromEntries([...leavers].map(uid => [openedTo(appID, uid), null])),
      ...endFollowing(records, appID, leavers),
      ...endInvitations(records, appID, leavers, before),
      ...endLinks(records, appID, leavers),
      ...handOver(records, appID, leavers),
    })
  }
}
