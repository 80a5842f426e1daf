import {app, both, either, members} from './callers.ts'
import {isLine, isMap, isTrue, line, nothing, type Rules, text} from './values.ts'

const day = 24 * 60 * 60_000

const inChat = both(members, `root.child(${app} + '/chats/' + $chat + '/members/' + auth.uid).val() === true`)

/** A time in milliseconds, with room for what was written without a connection. */
const isAboutNow = (time: string) =>
  both(`${time}.matches(/^[0-9]{13}$/)`, `${time} > '' + (now - ${day})`, `${time} < '' + (now + ${day})`)

/** Everybody in a chat looks up what its record names: no text that can't name anything may stand there. */
const isKey = both(isLine, 'newData.val().matches(/^[A-Za-z0-9_-]+$/)', "newData.val() !== '__proto__'")

/** The id of a chat between two holds both of theirs: nobody else can sit in it, or learn whether there is one. */
const mayBeFor = (uid: string) => either('$chat.length === 20', `$chat.contains(${uid})`)

/** A chat between two begins with both in it: else one of them could shut the other out. */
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
