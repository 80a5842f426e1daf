import {app, both, either, members} from './callers.ts'
import {isLine, isMap, isTrue, line, nothing, type Rules, text} from './values.ts'

const day = 24 * 60 * 60_000

const inChat = both(members, `root.child(${app} + '/chats/' + $chat + '/members/' + auth.uid).val() === true`)

/** A time in ms. Messages that were written offline may be up to a day old. */
const isAboutNow = (time: string) =>
  both(`${time}.matches(/^[0-9]{13}$/)`, `${time} > '' + (now - ${day})`, `${time} < '' + (now + ${day})`)

/**
 * A valid database key. Everybody in a chat looks up the records that these fields name, which fails for an invalid
 * key.
 */
const isKey = both(isLine, 'newData.val().matches(/^[A-Za-z0-9_-]+$/)', "newData.val() !== '__proto__'")

/**
 * The id of a direct chat consists of both members' ids, so nobody else can join it or find out whether it exists. Ids
 * of group chats have 20 characters.
 */
const mayBeFor = (uid: string) => either('$chat.length === 20', `$chat.contains(${uid})`)

/** A new direct chat must contain both members. Otherwise one of them could lock the other out. */
const hasBoth = either(
  '$chat.length === 20',
  "newData.child('members/' + $chat.replace(auth.uid, '').replace('-', '')).exists()",
)

export const chats: Rules = {
  $chat: {
    '.read': both(
      members,
      either(both('!data.exists()', mayBeFor('auth.uid')), `data.child('members/' + auth.uid).exists()`),
    ),
    '.write': both(members, '!data.exists()', "newData.child('members/' + auth.uid).val() === true", hasBoth),
    members: {
      $uid: {
        '.write': both(inChat, 'data.val() === true', 'newData.exists()'),
        '.validate': both(isTrue, mayBeFor('$uid')),
      },
    },
    thread: {
      '.validate': isMap,
      $time: {
        '.write': both(inChat, '!data.exists()', 'newData.exists()'),
        '.validate': both(isAboutNow('$time'), "newData.hasChildren(['sender', 'message'])"),
        sender: {'.validate': 'newData.val() === auth.uid'},
        message: text,
        timestamp: line,
        $field: nothing,
      },
    },
    notification: {'.write': inChat, '.validate': isKey},
    userNotificationKey: {'.write': inChat, '.validate': isKey},
    $field: nothing,
  },
}
