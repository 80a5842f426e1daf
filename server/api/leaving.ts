import type {Member} from '#/core/records'
import type {ActivityFeed} from '#/data/activityFeeds'
import type {Chat} from '#/data/chats'
import {type Node, nodeAt, plainOf} from '../database/node.ts'
import type {Write} from '../database/tree.ts'
import {isSameAddress} from '../sameAddress.ts'
import type {Records} from './contract.ts'
import type {Changes} from './inbox.ts'
import {invitationsOf, withdrawal} from './invitations.ts'
import {openedTo} from './opened.ts'
import {hasJoined, isStaff, memberOf, read} from './rights.ts'

/** Whoever has left an app follows none of its feeds and groups and edits none of its screens, also after coming back. */
function endFollowing(records: Records, appID: string, uid: string) {
  const changes: Changes = {}
  const end = (place: string, uids: object = {}) => {
    if (Object.hasOwn(uids, uid)) changes[`/apps/${appID}/${place}/${uid}`] = null
  }
  const feeds = read<Record<string, ActivityFeed>>(records, `/apps/${appID}/activityFeeds`) ?? {}
  for (const [id, {subscribers}] of Object.entries(feeds)) end(`activityFeeds/${id}/subscribers`, subscribers)
  const screens = read<Record<string, {editors?: object}>>(records, `/apps/${appID}/content/allPortals/admins`) ?? {}
  for (const [id, {editors}] of Object.entries(screens)) end(`content/allPortals/admins/${id}/editors`, editors)
  const chats = read<Record<string, Chat>>(records, `/apps/${appID}/chats`) ?? {}
  for (const [id, {members = {}}] of Object.entries(chats)) {
    // What two have written to each other stays with both.
    if (Object.keys(members).length > 2) end(`chats/${id}/members`, members)
  }
  if (Object.keys(changes).length > 0) records.update(changes)
}

/** An invitation that its person joined without would bring its rights, and open a private app to them, once more. */
function endInvitations(records: Records, appID: string, {email}: Member) {
  for (const [key, invitation] of Object.entries(invitationsOf(records, appID))) {
    if (isSameAddress(invitation.email, email)) records.update(withdrawal(records, appID, key))
  }
}

/** In the very step that removes somebody, what hangs on their membership goes. */
export function endMembership(records: Records, writes: Pick<Write, 'keys'>[], before: Node) {
  for (const {keys} of writes) {
    const [top, appID = '', part, uid, below] = keys
    // Only a removal takes the whole record.
    if (top !== 'apps' || part !== 'users' || !uid || below || memberOf(records, appID, uid)) continue
    if (!isStaff(uid)) endFollowing(records, appID, uid)
    // They need a code again.
    records.update({[openedTo(appID, uid)]: null})
    const member = plainOf(nodeAt(before, keys)) as Member | null
    // A sign-up that broke off needs its invitation again.
    if (hasJoined(member)) endInvitations(records, appID, member)
  }
}
