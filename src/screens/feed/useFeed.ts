import {useMemo} from 'react'
import {fullName} from '#/core/names'
import type {ActivityFeed, FeedContent} from '#/data/activityFeeds'
import {useNames} from '#/people/useNames'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {combineReads, useLive, useRead} from '#/ui/reading'
import {withDeletedScreenError} from '../readScreen'
import {useScreenContent} from '../useScreenContent'
import {userIDsIn} from './texts'
import {useOwnRole} from './useOwnRole'

/** The posts in display order, each with the members who wrote it or reacted to it. */
function usePosts(feed: ActivityFeed | null | undefined, isChatStyle: boolean) {
  const allUsers = useNames(useMemo(() => userIDsIn(Object.values(feed?.posts ?? {})), [feed]))
  return useMemo(
    () =>
      Object.entries(feed?.posts ?? {})
        .map(([postID, post]) => {
          const people = userIDsIn([post]).flatMap(uid => (allUsers[uid] ? [[uid, allUsers[uid]]] : []))
          return {...post, postID, user: allUsers[post.userID ?? ''], people: Object.fromEntries(people)}
        })
        .sort((a, b) => (isChatStyle ? 1 : -1) * (Date.parse(a.timestamp ?? '') - Date.parse(b.timestamp ?? ''))),
    [feed, allUsers, isChatStyle],
  )
}

/**
 * The settings and posts of a feed, and what the viewer may do there.
 * @param draft the settings in the editor's preview.
 * @param wasMember true if the viewer came from a tile or a message that only members of the feed see.
 */
export function useFeed(navName: string, draft: FeedContent | undefined, wasMember: boolean) {
  const isSignedIn = Rex.getLoginStatus()
  const settings = useScreenContent<FeedContent>(navName, draft)
  const {activityFeed: activityFeedID = '', ...feedSettings} = settings.value ?? {}
  const isChatStyle = feedSettings.feedType === 'chat'
  const role = useOwnRole(navName, activityFeedID, wasMember)
  const {isNoLongerMember} = role
  const feed = useLive(
    show =>
      activityFeedID && !isNoLongerMember
        ? Database.subscribeToActivityFeed(activityFeedID, withDeletedScreenError(navName, show))
        : undefined,
    [activityFeedID, isNoLongerMember, navName],
  )
  const {value: member} = useRead(Database.fetchAllUserData, [])
  const posts = usePosts(feed.value, isChatStyle)

  const isLoading =
    settings.isLoading || role.isLoading || (Boolean(activityFeedID) && !isNoLongerMember && feed.isLoading)
  const isRefused = Boolean(settings.failure || feed.failure || isNoLongerMember)
  const isAllowed = (allowedTypes: FeedContent['accountTypesAllowedToPost']) =>
    isSignedIn && activityFeedID !== '' && (!allowedTypes || allowedTypes[member?.type ?? ''] === true)
  return {
    ...feedSettings,
    ...role,
    activityFeedID,
    isChatStyle,
    posts,
    userName: fullName(member),
    hasSettings: Boolean(settings.value),
    isSignedIn,
    isLoading,
    isRefused,
    isReady: activityFeedID !== '' && !isLoading && !isRefused,
    mayPost: !isRefused && isAllowed(feedSettings.accountTypesAllowedToPost),
    canComment: isAllowed(feedSettings.accountTypesAllowedToComment),
    /**
     * The loading state for the frame of the screen:
     * - It contains errors only for signed-in users. To visitors, the list says that only members can read this feed.
     * - It is never "loading", since the list shows placeholders while the posts load.
     */
    wait: {...combineReads(isSignedIn ? [settings, feed] : []), isLoading: false},
  }
}

export type Feed = ReturnType<typeof useFeed>
