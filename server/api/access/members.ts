import type {Member} from '#/core/records'
import {both, either, isOneOfStaff, may, members, owns, right, self, staff, when} from './callers.ts'
import {isCallers, mayBe, mayJoin} from './joining.ts'
import {isLine, isMap, isUnchanged, line, mark, nothing, type Rules, text, values} from './values.ts'

/**
 * For members who can't grant privileges: they may shorten the limits of their own privileges (`accountTypes`,
 * `groups`), but not remove one, since a missing limit means everybody.
 */
const keepsLimits = both(
  isMap,
  'data.hasChildren()',
  ...['accountTypes', 'groups'].map(limit => either(`newData.hasChild('${limit}')`, `!data.hasChild('${limit}')`)),
)
const givesRights = either(right('ManageUsers'), staff, owns)

const ownOrManaged = when(self, right('ManageUsers'), staff)
const profile = (rules: Rules): Rules => ({'.write': ownOrManaged, ...rules})
const shortText = profile(line)
/** Other members may read this field, too. It is also on the member's card. */
const onCard = {'.read': members}
/** May read how members are reached, and who pays. */
export const managers = may('ManageUsers', 'Commerce')

/**
 * Fields that only admins who manage members may read. They are stored in `memberDetails` instead of the member's
 * record, and deleted when the member leaves. Values in an invitation are copied there when the person joins.
 */
export const forAdmins = {
  internalAdminNote: text,
} satisfies {[Field in keyof Member]?: {'.validate': string}}

/** An invitation. Its fields become a member's record later, and are already listed together with those of members. */
export const invited: Rules = {
  '.validate': isMap,
  ...Object.fromEntries(['email', 'firstName', 'lastName', 'type', 'phoneNumber'].map(field => [field, line])),
  ...forAdmins,
  $field: values(6),
}

export const users: Rules = {
  $uid: {
    '.read': self,
    '.write': both('!newData.exists()', may('ManageUsers')),
    // Refuses writes to the record of a removed member, whose app may still be open. Staff get messages without having
    // joined.
    '.validate': either("newData.hasChild('email')", isOneOfStaff('$uid')),
    email: {
      // Members can't remove their own e-mail address, and so disappear from the list. Only the whole record can be
      // deleted.
      '.write': both('newData.exists()', ownOrManaged),
      // Only the person themselves can join, with the e-mail address of their account, since members get each other's
      // messages. Admins may change the address later.
      '.validate': both(
        isLine,
        either(
          isUnchanged,
          both('data.exists()', right('ManageUsers')),
          staff,
          both(self, isCallers('newData'), either('data.exists()', mayJoin)),
        ),
      ),
    },
    firstName: {...onCard, ...shortText},
    lastName: {...onCard, ...shortText},
    groups: {...onCard, ...profile(values(6))},
    type: profile({
      ...onCard,
      '.validate': both(isLine, either(isUnchanged, right('ManageUsers'), staff, mayBe('newData.val()'))),
    }),
    phoneNumber: shortText,
    ...Object.fromEntries(Object.keys(forAdmins).map(field => [field, nothing])),
    // Admins who manage members can't write messages in other people's names.
    notifications: {
      '.write': when(self, staff),
      '.validate': isMap,
      all: {
        '.indexOn': 'chat',
        '.validate': isMap,
        $entry: {'.validate': isMap, unopened: mark, $field: text},
      },
      preferences: {'.read': managers, ...values(1)},
      $flag: values(1),
    },
    commerce: {'.write': false},
    // The server finds out who a member is at the school. This is a copy for the app's screens.
    wfIDs: profile({
      '.validate': isMap,
      $id: {'.validate': "newData.val() === root.child('schoolLinks/' + $app + '/' + $uid + '/' + $id).val()"},
    }),
    $field: profile(values(6)),
    privileges: {
      ...onCard,
      '.write': ownOrManaged,
      '.validate': isMap,
      // The privileges of an invitation are written by the server.
      $key: {
        '.validate': either(givesRights, both(`!${isMap}`, isUnchanged), keepsLimits),
        $limit: {'.validate': isMap, $choice: {'.validate': either(givesRights, both(`!${isMap}`, isUnchanged))}},
      },
    },
  },
}
