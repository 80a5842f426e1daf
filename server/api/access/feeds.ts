import {app, both, config, edits, either, may, me, members, right, self, staff} from './callers.ts'
import {isHere, isTrue, isUnchanged, type Rules} from './values.ts'

const feedScreen = "root.child('feedScreens/' + $app + '/' + $feed).val()"
const listing = `root.child(${app} + '/content/allPortals/metadata/' + ${feedScreen})`
const forTypes = `${listing}.child('allowedAccountTypes')`
const myType = `${me}.child('type')`
/** If its screen is deleted, a closed chat stays closed. */
const isOpenFeed = both(`${listing}.exists()`, `${listing}.child('restrictedToFeedSubscribers').val() !== true`)
const managesFeed = either(right('ManageUsers'), edits(feedScreen), right('EditAllPortals'), staff)
/**
 * Whether the caller may read a feed and add likes there. A closed chat or feed is only for its subscribers and those
 * who manage it.
 */
const inFeed = both(
  members,
  either(
    `${feedScreen} === null`,
    isOpenFeed,
    `root.child(${app} + '/activityFeeds/' + $feed + '/subscribers/' + auth.uid).val() === true`,
    managesFeed,
  ),
)
const ownMark = {$uid: {'.write': both(inFeed, self, 'data.parent().parent().exists()'), '.validate': isTrue}}
/**
 * Whether members may subscribe themselves. People are added to a closed chat or feed only by its admins. If a feed is
 * for some account types, only these may subscribe.
 */
const mayFollow = either(
  `${feedScreen} === null`,
  both(
    isOpenFeed,
    either(
      `${config}.child('granularSecurityEnabled').val() !== true`,
      `!${forTypes}.exists()`,
      `${forTypes}.child('ThisScreenIsHiddenFromAllAccountTypes').val() === true`,
      // In an app with account types, a member without one has removed it or never chosen one, so they may not
      // subscribe.
      `!root.child(${app} + '/userAccountConfig/accountTypes').exists()`,
      both(`${myType}.isString()`, `${forTypes}.child(${myType}.val()).val() === true`),
    ),
  ),
)

export const activityFeeds: Rules = {
  $feed: {
    '.read': inFeed,
    posts: {$post: {likes: ownMark, rsvps: ownMark, comments: {$comment: {likes: ownMark}}}},
    subscribers: {
      $uid: {
        '.read': both(members, self),
        '.write': either(
          both(members, self, either('!newData.exists()', isUnchanged, mayFollow)),
          may('ManageUsers', 'EditAllPortals'),
          both('auth != null', `${feedScreen} != null`, edits(feedScreen)),
        ),
        '.validate': both(isTrue, isHere),
      },
    },
  },
}
