import {glob} from '#/core/glob'
import {asyncMap} from '#/core/lists'
import {isForOtherAccountTypes} from '#/core/portals'
import type {NewActivityFeedComment, NewActivityFeedPost, PortalMetadata} from '#/core/records'
import {apiAct} from './cloud'
import {inApp} from './paths'
import {getAllPortalMetadata, getPortalContentNew, mayEditPortal} from './portals'
import {anytime, live, read, readLast} from './records'
import {getUserID} from './signIn'

type UserIDs = Record<string, boolean>

type StoredFields = {userID?: string; timestamp?: string; likes?: UserIDs}
type ActivityFeedComment = NewActivityFeedComment & StoredFields
export type ActivityFeedPost = NewActivityFeedPost &
  StoredFields & {rsvps?: UserIDs; comments?: Record<string, ActivityFeedComment>}

export type ActivityFeed = {posts?: Record<string, ActivityFeedPost>; subscribers?: UserIDs}

const feedAt = (feedID: string) => inApp(`activityFeeds/${feedID}`)
const postAt = (feedID: string, postID: string) => `${feedAt(feedID)}/posts/${postID}`
const subscribersOf = (feedID: string) => `${feedAt(feedID)}/subscribers`

export const [subscribeToActivityFeed, unsubscribeFromActivityFeed] = live<ActivityFeed, [feedID: string]>(feedAt)

export const [subscribeToActivityFeedPost, unsubscribeFromActivityFeedPost] = live<
  ActivityFeedPost,
  [feedID: string, postID: string]
>(postAt)

export const [subscribeToActivityFeedSubscribers, unsubscribeFromActivityFeedSubscribers] = live(
  subscribersOf,
  (all: UserIDs | null) => Object.keys(all ?? {}).filter(uid => all?.[uid]),
)

/**
 * Live value: whether the signed-in member subscribes to this feed. Reads only the member's own entry, since members
 * who aren't in a closed chat can't read its list of subscribers.
 */
export const [subscribeToOwnSubscription] = live(
  (feedID: string) => `${subscribersOf(feedID)}/${getUserID()}`,
  (isSubscribed: boolean | null) => isSubscribed === true,
)

// All feeds of the app, each with only its newest post

type AllowedAccountTypes = Record<string, boolean> | null

/** Stored content of a feed's or group chat's screen. */
export type FeedContent = {
  activityFeed?: string
  title?: string
  backgroundColor?: string
  feedTopic?: string
  feedType?: 'feed' | 'chat'
  disableLikes?: boolean
  disableComments?: boolean
  accountTypesAllowedToPost?: AllowedAccountTypes
  accountTypesAllowedToComment?: AllowedAccountTypes
}

async function newestPostOf(feedID: string) {
  const [newest] = Object.entries((await readLast<ActivityFeedPost>(`${feedAt(feedID)}/posts`, 1)) ?? {})
  return newest ? {...newest[1], postKey: newest[0]} : null
}

/** Describes the feed of a screen. `portalID` is the screen's key in the database, elsewhere called `navName`. */
async function describeFeed(portalID: string, metadata: PortalMetadata) {
  const {activityFeed, title, feedType} = (await getPortalContentNew<FeedContent>(portalID)) ?? {}
  const uid = getUserID()
  const userIsSubscribed = Boolean(activityFeed && uid && (await read(`${subscribersOf(activityFeed)}/${uid}`)))
  return {
    activityFeedID: activityFeed,
    title,
    feedType,
    portalID,
    portalMetadata: {...metadata, key: portalID},
    userIsSubscribed,
    isRestrictedToFeedSubscribers: metadata.restrictedToFeedSubscribers === true,
  }
}

type FeedDescription = Awaited<ReturnType<typeof describeFeed>>

/**
 * Describes the feeds of the app. Feeds for other account types are left out unless the member may edit them, even if
 * the member subscribed to them earlier.
 */
async function describeFeeds({onlyRestricted = false} = {}) {
  const screens = Object.entries((await getAllPortalMetadata()) ?? {}).filter(
    ([, {portalType, restrictedToFeedSubscribers}]) =>
      portalType === 'activityFeed' && (restrictedToFeedSubscribers === true || !onlyRestricted),
  )
  const feeds = await asyncMap(screens, async ([portalID, metadata]) =>
    isForOtherAccountTypes(metadata) && !(await mayEditPortal(portalID))
      ? []
      : [await describeFeed(portalID, metadata)],
  )
  return feeds.flat()
}

/** Restricted feeds are visible only to their subscribers. */
const isHidden = (feed: FeedDescription) => feed.isRestrictedToFeedSubscribers && !feed.userIsSubscribed

type ActivityFeedSummary = FeedDescription & {mostRecentPost: Awaited<ReturnType<typeof newestPostOf>>}

const newestFirst = (a: ActivityFeedSummary, b: ActivityFeedSummary) =>
  (b.mostRecentPost?.timestamp ?? '').localeCompare(a.mostRecentPost?.timestamp ?? '')

/**
 * Returns the visible feeds, each with its newest post, and the keys (`navName`) of the screens whose feeds are hidden.
 * With `showRestrictedFeeds`, no feed is hidden.
 */
export async function fetchAllActivityFeeds({showRestrictedFeeds = false, sorted = false} = {}) {
  const feeds = await describeFeeds()
  const hidden = showRestrictedFeeds ? [] : feeds.filter(isHidden)
  const visible = feeds.filter(feed => !hidden.includes(feed))
  const activityFeeds: ActivityFeedSummary[] = await asyncMap(visible, async feed => ({
    ...feed,
    mostRecentPost: feed.activityFeedID ? await newestPostOf(feed.activityFeedID) : null,
  }))
  return {
    activityFeeds: sorted ? activityFeeds.sort(newestFirst) : activityFeeds,
    hiddenActivityFeedPortals: hidden.map(({portalID}) => portalID),
  }
}

/** Returns the keys (`navName`) of the screens whose feeds are hidden from the member. */
export async function fetchHiddenFeedNavNames() {
  const feeds = await describeFeeds({onlyRestricted: true})
  return feeds.filter(isHidden).map(({portalID}) => portalID)
}

// What members do with a post

const setMark = (path: string, isSet: boolean, uid = getUserID()) => anytime.replace(`${path}/${uid}`, isSet || null)

export const likeActivityFeedPost = (feedID: string, postID: string, liked: boolean) =>
  setMark(`${postAt(feedID, postID)}/likes`, liked)

export const likeActivityFeedPostComment = (feedID: string, postID: string, commentID: string, liked: boolean) =>
  setMark(`${postAt(feedID, postID)}/comments/${commentID}/likes`, liked)

export const rsvpActivityFeedPost = (feedID: string, postID: string, going: boolean) =>
  setMark(`${postAt(feedID, postID)}/rsvps`, going)

/**
 * Subscribes members to the notifications of a feed, or unsubscribes them. Writes all of them at once, since each write
 * re-renders the whole list of subscribers: with thousands of members, the screen would freeze.
 */
export function subscribeToReceiveActivityFeedNotifications(
  feedID: string,
  subscribe = true,
  uids: (string | undefined)[] = [getUserID()],
): Promise<unknown> {
  const subscribersPath = subscribersOf(feedID)
  const marks = Object.fromEntries(uids.map(uid => [uid, subscribe || null]))
  // The whole update is refused if one of the members has left the app. Then each member is written separately, so that
  // only those who left fail.
  return anytime
    .merge(subscribersPath, marks)
    .catch(() => asyncMap(uids, uid => setMark(subscribersPath, subscribe, uid)))
}

// Changes that the server carries out. It also notifies members of new posts and comments.
// `appIsVantilolike` is true if this build contains many apps, not only that of one organisation.

export const postToActivityFeed = (
  activityFeedID: string,
  portalID: string,
  post: NewActivityFeedPost,
  draftName: string,
) =>
  apiAct(
    'post-activity-feed-post',
    {activityFeedID, post, portalID, appIsWithinVantilo: glob.appIsVantilolike},
    draftName,
  )

export const postCommentToActivityFeed = (
  activityFeedID: string,
  postID: string,
  portalID: string,
  comment: NewActivityFeedComment,
  draftName: string,
) =>
  apiAct(
    'post-activity-feed-comment',
    {activityFeedID, postID, portalID, comment, appIsWithinVantilo: glob.appIsVantilolike},
    draftName,
  )

export const deleteActivityFeedPost = (activityFeedID: string, postID: string) =>
  apiAct('delete-activity-feed-post', {activityFeedID, postID}, null)

export const deleteActivityFeedComment = (activityFeedID: string, postID: string, commentID: string) =>
  apiAct('delete-activity-feed-comment', {activityFeedID, postID, commentID}, null)
