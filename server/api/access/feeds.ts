import {
  adminsWith,
  allOf,
  anyOf,
  appPath,
  callerRecord,
  config,
  hasPrivilege,
  isEditorOf,
  isSelf,
  isStaff,
  members,
} from './callers.ts'
import {belongsToMember, isTrue, isUnchanged, type Rules} from './values.ts'

/** The id of the screen to which the feed belongs, or null. */
const feedScreen = "root.child('feedScreens/' + $app + '/' + $feed).val()"
const screenMetadata = `root.child(${appPath} + '/content/allPortals/metadata/' + ${feedScreen})`
const allowedTypes = `${screenMetadata}.child('allowedAccountTypes')`
const callerType = `${callerRecord}.child('type')`
/** Whether this isn't a closed chat or feed. One whose screen was deleted stays closed. */
const isOpenFeed = allOf(
  `${screenMetadata}.exists()`,
  `${screenMetadata}.child('restrictedToFeedSubscribers').val() !== true`,
)
const mayManageFeed = anyOf(
  hasPrivilege('ManageUsers'),
  isEditorOf(feedScreen),
  hasPrivilege('EditAllPortals'),
  isStaff,
)
/**
 * Whether the caller may read the feed and react to its posts. Closed chats and feeds are only for their subscribers
 * and the people who manage them.
 */
const mayReadFeed = allOf(
  members,
  anyOf(
    `${feedScreen} === null`,
    isOpenFeed,
    `root.child(${appPath} + '/activityFeeds/' + $feed + '/subscribers/' + auth.uid).val() === true`,
    mayManageFeed,
  ),
)
/** The caller's like or RSVP. */
const ownReaction = {
  $uid: {'.write': allOf(mayReadFeed, isSelf, 'data.parent().parent().exists()'), '.validate': isTrue},
}
/**
 * Whether members may subscribe themselves. In a closed chat or feed, only its admins can add people. If a feed is for
 * some account types, only members of these types may subscribe.
 */
const maySubscribe = anyOf(
  `${feedScreen} === null`,
  allOf(
    isOpenFeed,
    anyOf(
      `${config}.child('granularSecurityEnabled').val() !== true`,
      `!${allowedTypes}.exists()`,
      `${allowedTypes}.child('ThisScreenIsHiddenFromAllAccountTypes').val() === true`,
      // Members without an account type may subscribe only if the app has no account types. Otherwise, they could get
      // around the limit by removing their type.
      `!root.child(${appPath} + '/userAccountConfig/accountTypes').exists()`,
      allOf(`${callerType}.isString()`, `${allowedTypes}.child(${callerType}.val()).val() === true`),
    ),
  ),
)

export const activityFeeds: Rules = {
  $feed: {
    '.read': mayReadFeed,
    posts: {$post: {likes: ownReaction, rsvps: ownReaction, comments: {$comment: {likes: ownReaction}}}},
    subscribers: {
      $uid: {
        '.read': allOf(members, isSelf),
        '.write': anyOf(
          allOf(members, isSelf, anyOf('!newData.exists()', isUnchanged, maySubscribe)),
          adminsWith('ManageUsers', 'EditAllPortals'),
          allOf('auth != null', `${feedScreen} != null`, isEditorOf(feedScreen)),
        ),
        '.validate': allOf(isTrue, belongsToMember),
      },
    },
  },
}
