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
  membersAndStaff,
} from './callers.ts'
import {belongsToMember, isTrue, isUnchanged, type Rules} from './values.ts'

/** The id of the screen to which the feed belongs, or null. */
const feedScreen = "root.child('feedScreens/' + $app + '/' + $feed).val()"
const screenMetadata = `root.child(${appPath} + '/content/allPortals/metadata/' + ${feedScreen})`
const allowedTypes = `${screenMetadata}.child('allowedAccountTypes')`
const callerType = `${callerRecord}.child('type')`
/**
 * Whether the feed is open to all members, as the settings of its screen say. If the screen was deleted, the feed
 * counts as closed.
 */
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
 * and the people who manage them. A feed that never had a screen is open to all members.
 */
const mayReadFeed = allOf(
  membersAndStaff,
  anyOf(
    `${feedScreen} === null`,
    isOpenFeed,
    `root.child(${appPath} + '/activityFeeds/' + $feed + '/subscribers/' + auth.uid).val() === true`,
    mayManageFeed,
  ),
)
/** The caller's like or RSVP. It is refused if the post or comment doesn't exist. */
const ownReaction = {
  $uid: {'.write': allOf(mayReadFeed, isSelf, 'data.parent().parent().exists()'), '.validate': isTrue},
}
/**
 * Whether members may subscribe themselves. To a closed chat or feed, only the people who manage it can add them. If a
 * feed is for some account types, only members of these types may subscribe.
 */
const maySubscribe = anyOf(
  `${feedScreen} === null`,
  allOf(
    isOpenFeed,
    anyOf(
      // Without this setting, screens aren't limited to account types.
      `${config}.child('granularSecurityEnabled').val() !== true`,
      `!${allowedTypes}.exists()`,
      // A screen that is hidden from all account types can still be opened by a link, whatever the type.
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
        '.read': allOf(membersAndStaff, isSelf),
        '.write': anyOf(
          allOf(membersAndStaff, isSelf, anyOf('!newData.exists()', isUnchanged, maySubscribe)),
          adminsWith('ManageUsers', 'EditAllPortals'),
          allOf('auth != null', `${feedScreen} != null`, isEditorOf(feedScreen)),
        ),
        '.validate': allOf(isTrue, belongsToMember),
      },
    },
  },
}
