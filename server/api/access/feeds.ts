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

const feedScreen = "root.child('feedScreens/' + $app + '/' + $feed).val()"
const screenMetadata = `root.child(${appPath} + '/content/allPortals/metadata/' + ${feedScreen})`
const allowedTypes = `${screenMetadata}.child('allowedAccountTypes')`
const callerType = `${callerRecord}.child('type')`
/** If its screen is deleted, a closed chat stays closed. */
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
 * Whether the caller may read a feed and add likes there. A closed chat or feed is only for its subscribers and those
 * who manage it.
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
const ownReaction = {
  $uid: {'.write': allOf(mayReadFeed, isSelf, 'data.parent().parent().exists()'), '.validate': isTrue},
}
/**
 * Whether members may subscribe themselves. People are added to a closed chat or feed only by its admins. If a feed is
 * for some account types, only these may subscribe.
 */
const maySubscribe = anyOf(
  `${feedScreen} === null`,
  allOf(
    isOpenFeed,
    anyOf(
      `${config}.child('granularSecurityEnabled').val() !== true`,
      `!${allowedTypes}.exists()`,
      `${allowedTypes}.child('ThisScreenIsHiddenFromAllAccountTypes').val() === true`,
      // In an app with account types, a member without one has removed it or never chosen one, so they may not
      // subscribe.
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
