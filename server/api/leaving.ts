import type {ActivityFeed} from '#/data/activityFeeds'
import type {Chat} from '#/data/chats'
import type {Write} from '../database/tree.ts'
import type {Records} from './contract.ts'
import {type Changes, canReceive} from './inbox.ts'
import {memberOf, read} from './rights.ts'

/** Whoever has left an app is in none of its feeds and groups any more: joining again doesn't open closed chats. */
export function endFollowing(records: Records, appIDs = Object.keys(records.get('/appsMetadata') ?? {})) {
  const changes: Changes = {}
  for (const appID of appIDs) {
    const end = (place: string, uids: object = {}) => {
      for (const uid of Object.keys(uids)) if (!canReceive(records, appID, uid)) changes[`${place}/${uid}`] = null
    }
    const feeds = read<Record<string, ActivityFeed>>(records, `/apps/${appID}/activityFeeds`) ?? {}
    for (const [id, feed] of Object.entries(feeds))
      end(`/apps/${appID}/activityFeeds/${id}/subscribers`, feed.subscribers)
    const chats = read<Record<string, Chat>>(records, `/apps/${appID}/chats`) ?? {}
    for (const [id, {members = {}}] of Object.entries(chats)) {
      // What two have written to each other stays with both.
      if (Object.keys(members).length > 2) end(`/apps/${appID}/chats/${id}/members`, members)
    }
  }
  if (Object.keys(changes).length > 0) records.update(changes)
}

/** The same in the very step that removes somebody. */
export function endFollowingOfRemoved(records: Records, writes: Pick<Write, 'keys'>[]) {
  for (const {keys} of writes) {
    const [top, appID = '', part, uid, below] = keys
    // Only a removal takes the whole record.
    if (top === 'apps' && part === 'users' && uid && !below && !memberOf(records, appID, uid)) {
      endFollowing(records, [appID])
    }
  }
}
