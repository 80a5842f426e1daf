import type {Member} from '#/core/records'
import type {ActivityFeed} from '#/data/activityFeeds'
import type {Chat} from '#/data/chats'
import {type Node, nodeAt, plainOf} from '../database/node.ts'
import type {Write} from '../database/tree.ts'
import {isSameAddress} from '../sameAddress.ts'
import type {Records} from './contract.ts'
import {type Changes, canReceive} from './inbox.ts'
import {invitationsOf, withdrawal} from './invitations.ts'
import {noteAt} from './notes.ts'
import {hasJoined, memberOf, read} from './rights.ts'

/** Whoever has left an app follows none of its feeds and groups and edits none of its screens, also after coming back. */
export function endFollowing(records: Records, appIDs = Object.keys(records.get('/appsMetadata') ?? {})) {
  const changes: Changes = {}
  for (const appID of appIDs) {
    const end = (place: string, uids: object = {}) => {
      for (const uid of Object.keys(uids)) if (!canReceive(records, appID, uid)) changes[`${place}/${uid}`] = null
    }
    const feeds = read<Record<string, ActivityFeed>>(records, `/apps/${appID}/activityFeeds`) ?? {}
    for (const [id, feed] of Object.entries(feeds))
      end(`/apps/${appID}/activityFeeds/${id}/subscribers`, feed.subscribers)
    type Admins = Record<string, {editors?: object}>
    const screens = `/apps/${appID}/content/allPortals/admins`
    for (const [id, {editors}] of Object.entries(read<Admins>(records, screens) ?? {})) {
      end(`${screens}/${id}/editors`, editors)
    }
    const chats = read<Record<string, Chat>>(records, `/apps/${appID}/chats`) ?? {}
    for (const [id, {members = {}}] of Object.entries(chats)) {
      // What two have written to each other stays with both.
      if (Object.keys(members).length > 2) end(`/apps/${appID}/chats/${id}/members`, members)
    }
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
    endFollowing(records, [appID])
    if (records.get(noteAt(appID, uid))) records.update({[noteAt(appID, uid)]: null})
    const member = plainOf(nodeAt(before, keys)) as Member | null
    // A sign-up that broke off needs its invitation again.
    if (hasJoined(member)) endInvitations(records, appID, member)
  }
}
