import {app, both, config, edits, either, may, me, members, right, self, staff} from './callers.ts'
import {isHere, isKept, isTrue, type Rules} from './values.ts'

const feedScreen = "root.child('feedScreens/' + $app + '/' + $feed).val()"
const listing = `root.child(${app} + '/content/allPortals/metadata/' + ${feedScreen})`
const forTypes = `${listing}.child('allowedAccountTypes')`
const myType = `${me}.child('type')`
/** A closed chat stays closed when its screen is deleted. */
const isOpenFeed = both(`${listing}.exists()`, `${listing}.child('restrictedToFeedSubscribers').val() !== true`)
const managesFeed = either(right('ManageUsers'), edits(feedScreen), right('EditAllPortals'), staff)
/** Who is in a closed chat or feed stands in the list of its subscribers. Others neither read there nor leave a mark. */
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
/** Into a closed chat or feed only its admins bring somebody, and only its account types follow one that is for some. */
const mayFollow = either(
  `${feedScreen} === null`,
  both(
    isOpenFeed,
    either(
      `${config}.child('granularSecurityEnabled').val() !== true`,
      `!${forTypes}.exists()`,
      `${forTypes}.child('ThisScreenIsHiddenFromAllAccountTypes').val() === true`,
      // Whoever has no account type, in an app that has some, has dropped it or never said one.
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
          both(members, self, either('!newData.exists()', isKept, mayFollow)),
          may('ManageUsers', 'EditAllPortals'),
          both('auth != null', `${feedScreen} != null`, edits(feedScreen)),
        ),
        '.validate': both(isTrue, isHere),
      },
    },
  },
}
