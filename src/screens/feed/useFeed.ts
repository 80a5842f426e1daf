import {useMemo} from 'react'
import {fullName} from '#/core/names'
import type {ActivityFeed, FeedContent} from '#/data/activityFeeds'
import {useNames} from '#/people/useNames'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {allOf, useLive, useRead} from '#/ui/reading'
import {screenListener} from '../readScreen'
import {useSettings} from '../useSettings'
import {peopleIn} from './texts'
import {useOwnRole} from './useOwnRole'

/** The posts in display order, each with the members who wrote it or reacted to it. */
function usePosts(feed: ActivityFeed | null | undefined, isChatStyle: boolean) {
  const allUsers = useNames(useMemo(() => peopleIn(Object.values(feed?.posts ?? {})), [feed]))
  return useMemo(
    () =>
      Object.entries(feed?.posts ?? {})
        .map(([postID, post]) => {
          const people = peopleIn([post]).flatMap(uid => (allUsers[uid] ? [[uid, allUsers[uid]]] : []))
          return {...post, postID, user: allUsers[post.userID ?? ''], people: Object.fromEntries(people)}
        })
        .sort((a, b) => (isChatStyle ? 1 : -1) * (Date.parse(a.timestamp ?? '') - Date.parse(b.timestamp ?? ''))),
    [feed, allUsers, isChatStyle],
  )
}

/**
 * A feed's settings and posts, and what the viewer may do there. `isMember` is true if the viewer opened it with a tile
 * that only its members have.
 */
export function useFeed(navName: string, edited: FeedContent | undefined, isMember: boolean) {
  const isSignedIn = Rex.getLoginStatus()
  const settings = useSettings<FeedContent>(navName, edited)
  const {activityFeed: activityFeedID = '', ...look} = settings.value ?? {}
  const isChatStyle = look.feedType === 'chat'
  const role = useOwnRole(navName, activityFeedID, isMember)
  const {isOut} = role
  const feed = useLive(
    show =>
      activityFeedID && !isOut
        ? Database.subscribeToActivityFeed(activityFeedID, screenListener(navName, show))
        : undefined,
    [activityFeedID, isOut, navName],
  )
  const {value: member} = useRead(Database.fetchAllUserData, [])
  const posts = usePosts(feed.value, isChatStyle)

  const isLoading = settings.isLoading || role.isLoading || (Boolean(activityFeedID) && !isOut && feed.isLoading)
  const isRefused = Boolean(settings.failure || feed.failure || isOut)
  const isAllowed = (rights: FeedContent['accountTypesAllowedToPost']) =>
    isSignedIn && activityFeedID !== '' && (!rights || rights[member?.type ?? ''] === true)
  return {
    ...look,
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
    mayPost: !isRefused && isAllowed(look.accountTypesAllowedToPost),
    canComment: isAllowed(look.accountTypesAllowedToComment),
    /**
     * Never loading, since the list has skeletons of its own. Errors are hidden from visitors, who are told that only
     * members can read this.
     */
    wait: {...allOf(isSignedIn ? [settings, feed] : []), isLoading: false},
  }
}

export type Feed = ReturnType<typeof useFeed>
