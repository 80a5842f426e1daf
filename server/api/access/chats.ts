import {allOf, anyOf, appPath, membersAndStaff} from './callers.ts'
import {isMap, isShortText, isTrue, notAllowed, type Rules, shortText, text} from './values.ts'

const day = 24 * 60 * 60_000

/** Whether the caller is in this chat, and is a member of the app or one of the staff. */
const isInChat = allOf(
  membersAndStaff,
  `root.child(${appPath} + '/chats/' + $chat + '/members/' + auth.uid).val() === true`,
)

/**
 * Whether this time in ms is less than a day away. Messages that were written offline are stored with the time of
 * writing.
 */
const isAboutNow = (time: string) =>
  allOf(`${time}.matches(/^[0-9]{13}$/)`, `${time} > '' + (now - ${day})`, `${time} < '' + (now + ${day})`)

/**
 * Whether the value is a valid database key. `notification` and `userNotificationKey` are keys of other records. The
 * app looks these up for everybody in the chat, which would fail for an invalid key.
 */
const isKey = allOf(isShortText, 'newData.val().matches(/^[A-Za-z0-9_-]+$/)', "newData.val() !== '__proto__'")

/**
 * Whether this person may be in the chat. The id of a direct chat consists of both members' ids, so nobody else can
 * join it or find out whether it exists. Group chats, and chats that began as a reply to a notification, have ids of 20
 * characters.
 */
const mayBeInChat = (uid: string) => anyOf('$chat.length === 20', `$chat.contains(${uid})`)

/** Whether a new direct chat contains both members. Otherwise one of them could lock the other out. */
const hasBothMembers = anyOf(
  '$chat.length === 20',
  "newData.child('members/' + $chat.replace(auth.uid, '').replace('-', '')).exists()",
)

export const chats: Rules = {
  $chat: {
    '.read': allOf(
      membersAndStaff,
      anyOf(allOf('!data.exists()', mayBeInChat('auth.uid')), `data.child('members/' + auth.uid).exists()`),
    ),
    '.write': allOf(
      membersAndStaff,
      '!data.exists()',
      "newData.child('members/' + auth.uid).val() === true",
      hasBothMembers,
    ),
    members: {
      $uid: {
        // Allows storing a member who is already there, which changes nothing. If two people start their direct chat at
        // the same time, the second update contains both members again.
        '.write': allOf(isInChat, 'data.val() === true', 'newData.exists()'),
        '.validate': allOf(isTrue, mayBeInChat('$uid')),
      },
    },
    thread: {
      '.validate': isMap,
      $time: {
        '.write': allOf(isInChat, '!data.exists()', 'newData.exists()'),
        '.validate': allOf(isAboutNow('$time'), "newData.hasChildren(['sender', 'message'])"),
        sender: {'.validate': 'newData.val() === auth.uid'},
        message: text,
        timestamp: shortText,
        $field: notAllowed,
      },
    },
    notification: {'.write': isInChat, '.validate': isKey},
    userNotificationKey: {'.write': isInChat, '.validate': isKey},
    $field: notAllowed,
  },
}
