import type {GlobalConfig, Member, PortalMetadata} from '#/core/records'
import type {ActivityFeedPost, FeedContent} from '#/data/activityFeeds'
import {type Json, type Records, RefusedError, read, readAll} from '../records.ts'
import {idIn, isID, isMap, limitTotalSize, mapIn, maybeTextIn, textIn} from './body.ts'
import type {Endpoints, ServerContext} from './contract.ts'
import {safeName} from './emails.ts'
import {combineChanges, inboxPath, isMemberOrStaff, newInboxEntry, sendPush} from './inbox.ts'
import {
  canEditScreens,
  isStaff,
  memberOf,
  mustBeMemberOrStaff,
  mustHavePrivilege,
  nameOf,
  type SignedInCall,
} from './privileges.ts'

/**
 * Checks that the caller may post or comment in this feed. Returns the caller's name, the feed's path, and the ids of
 * the app and the screen.
 */
function authorIn(
  call: SignedInCall<'activityFeedID' | 'portalID'>,
  setting: 'accountTypesAllowedToPost' | 'accountTypesAllowedToComment',
) {
  const {appID} = call
  const feedID = idIn(call, 'activityFeedID')
  const portalID = idIn(call, 'portalID')
  const member = mustBeMemberOrStaff(call)
  const screen = read<FeedContent>(call.records, `/apps/${appID}/content/allPortals/content/${portalID}`)
  if (screen?.activityFeed !== feedID) throw new RefusedError('This screen is gone.')
  const feed = `/apps/${appID}/activityFeeds/${feedID}`
  if (!call.mayRead(call.caller.uid, feed)) throw new RefusedError('Only people in this chat can write to it.')
  if (setting === 'accountTypesAllowedToComment' && screen.disableComments) {
    throw new RefusedError('Messages can’t be answered here.')
  }
  const allowedTypes = screen[setting]
  // Members can store any text as their account type, also "constructor". Every object has a built-in function of that
  // name, so only the value `true` counts.
  if (allowedTypes && allowedTypes[member?.type ?? ''] !== true && !call.caller.staff) {
    throw new RefusedError('Your account type can read here, but not write.')
  }
  return {appID, portalID, authorName: safeName(nameOf(member)), feed}
}

/** The content of a post or comment from a request. The server adds the author and the time. */
function contentFrom(call: SignedInCall, body: {[field: string]: Json}) {
  const message = maybeTextIn({body}, 'message') ?? ''
  const media = maybeTextIn({body}, 'media') || null
  const links = (Array.isArray(body.links) ? body.links : []).filter(isMap).map(link => ({
    url: textIn({body: link}, 'url'),
    name: maybeTextIn({body: link}, 'name') ?? null,
  }))
  if (!message.trim() && !media && links.length === 0) throw new RefusedError('There is nothing written yet.')
  limitTotalSize([message, media, links], 20_000)
  return {message, media, links, userID: call.caller.uid, timestamp: call.now().toISOString()}
}

type FeedNotification = {
  appID: string
  portalID: string
  feed: string
  uids: string[]
  title: string
  body: string
  /** The key of the post or comment. The inbox entries have the same one. */
  key: string
}

function notifyReaders(call: SignedInCall, {appID, portalID, feed, uids, title, body, key}: FeedNotification) {
  const {records} = call
  const isReader = readerCheck(call, appID, portalID, feed)
  const recipients = uids.filter(
    uid => uid !== call.caller.uid && isMemberOrStaff(records, appID, uid) && isReader(uid),
  )
  const timestamp = call.now().toISOString()
  const entry = {title, body, portalID, timestamp}
  records.update(combineChanges(recipients.map(uid => newInboxEntry(appID, uid, key, entry))))
  sendPush(call, recipients, title, body, {databaseAppID: appID, sender: call.caller.uid, entry: key})
}

const hiddenFromAll = 'ThisScreenIsHiddenFromAllAccountTypes'

/**
 * Returns a function that checks whether a member gets notifications about this feed:
 * - They must be allowed to read the feed.
 * - If its screen is only for some account types, they must have one of these, or be allowed to edit the screen.
 *
 * A screen that is hidden from all account types doesn't count as limited, since its readers have found it by a link.
 */
function readerCheck({records, mayRead}: ServerContext, appID: string, portalID: string, feed: string) {
  const app = `/apps/${appID}/content`
  const allowedTypes =
    read<PortalMetadata>(records, `${app}/allPortals/metadata/${portalID}`)?.allowedAccountTypes ?? {}
  // Without the setting `granularSecurityEnabled`, screens aren't limited to account types.
  const isLimited =
    read<GlobalConfig>(records, `${app}/globalConfig`)?.granularSecurityEnabled === true &&
    Object.keys(allowedTypes).some(type => type !== hiddenFromAll)
  return (uid: string) => {
    const type = memberOf(records, appID, uid)?.type ?? ''
    const isForType =
      !isLimited || allowedTypes[type] === true || canEditScreens(records, appID, {uid, staff: isStaff(uid)}, portalID)
    return isForType && mayRead(uid, feed)
  }
}

export const feeds = {
  'post-activity-feed-post'(call) {
    const {records} = call
    const {appID, portalID, authorName, feed} = authorIn(call, 'accountTypesAllowedToPost')
    const request = mapIn(call, 'post')
    const post = contentFrom(call, request)
    const key = records.newKey()
    records.update({[`${feed}/posts/${key}`]: {...post, allowRSVP: request.allowRSVP === true}})
    const subscribers = readAll<boolean>(records, `${feed}/subscribers`)
    notifyReaders(call, {
      appID,
      portalID,
      feed,
      uids: Object.keys(subscribers).filter(uid => subscribers[uid]),
      title: `${authorName} posted a new message`,
      body: post.message,
      key,
    })
  },

  'post-activity-feed-comment'(call) {
    const {records} = call
    const {appID, portalID, authorName, feed} = authorIn(call, 'accountTypesAllowedToComment')
    const path = `${feed}/posts/${idIn(call, 'postID')}`
    const post = read<ActivityFeedPost>(records, path)
    if (!post) throw new RefusedError('This message is gone.')
    const comment = contentFrom(call, mapIn(call, 'comment'))
    const key = records.newKey()
    records.update({[`${path}/comments/${key}`]: comment})
    const notification = {appID, portalID, feed, body: comment.message, key}
    const postAuthor = post.userID ?? ''
    const commentAuthors = new Set(Object.values(post.comments ?? {}).map(({userID = ''}) => userID))
    commentAuthors.delete(postAuthor)
    notifyReaders(call, {...notification, uids: [postAuthor], title: `${authorName} replied to your post`})
    notifyReaders(call, {
      ...notification,
      uids: [...commentAuthors],
      title: `${authorName} replied to a thread you're in`,
    })
  },

  'delete-activity-feed-post': call => remove(call, []),
  'delete-activity-feed-comment': call => remove(call, ['comments', idIn(call, 'commentID')]),
} satisfies Endpoints

/**
 * Stores which screen each feed belongs to: the first screen that showed the feed. If that screen stops showing it, the
 * feed belongs to another screen that shows it. Access rules let the editors of a feed's screen choose the feed's
 * subscribers.
 */
export function assignFeedsToScreens(records: Records, appIDs = Object.keys(records.get('/appsMetadata') ?? {})) {
  for (const appID of appIDs) {
    const screens = readAll<FeedContent>(records, `/apps/${appID}/content/allPortals/content`)
    for (const [portalID, {activityFeed}] of Object.entries(screens)) {
      // Admins write these records directly. An invalid one must not stop the others.
      if (!isID(activityFeed)) continue
      const path = `/feedScreens/${appID}/${activityFeed}`
      const recordedScreen = screens[read<string>(records, path) ?? '']
      if (recordedScreen?.activityFeed !== activityFeed) records.update({[path]: portalID})
    }
  }
}

/** Deletes a post or comment, and the entries about it in all inboxes. */
function remove(call: SignedInCall<'activityFeedID' | 'postID'>, subpath: string[]) {
  const {records, appID} = call
  const pathParts = [idIn(call, 'activityFeedID'), 'posts', idIn(call, 'postID'), ...subpath]
  mustHavePrivilege(call, 'EditAllPortals')
  const path = `/apps/${appID}/activityFeeds/${pathParts.join('/')}`
  const keys = [...pathParts.slice(-1), ...Object.keys(read<ActivityFeedPost>(records, path)?.comments ?? {})]
  const members = readAll<Member>(records, `/apps/${appID}/users`)
  const inboxEntries = Object.entries(members).flatMap(([uid, {notifications}]) =>
    keys.filter(key => notifications?.all?.[key]).map(key => `${inboxPath(appID, uid)}/all/${key}`),
  )
  records.update(Object.fromEntries([path, ...inboxEntries].map(path => [path, null])))
}
