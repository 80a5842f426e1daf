import type {Member} from '#/core/records'
import {both, either, isOneOfStaff, may, members, owns, right, self, staff, when} from './callers.ts'
import {isCallers, mayBe, mayJoin} from './joining.ts'
import {isKept, isLine, isMap, line, mark, nothing, type Rules, text, values} from './values.ts'

/** A right to write to some account types and groups: neither limit may get lost. */
const keepsLimits = both(
  isMap,
  'data.hasChildren()',
  ...['accountTypes', 'groups'].map(limit => either(`newData.hasChild('${limit}')`, `!data.hasChild('${limit}')`)),
)
const givesRights = either(right('ManageUsers'), staff, owns)

const ownOrManaged = when(self, right('ManageUsers'), staff)
const profile = (rules: Rules): Rules => ({'.write': ownOrManaged, ...rules})
const shortText = profile(line)
/** Other members know this too, from its copy on a card. */
const onCard = {'.read': members}
/** Who may look up how members are reached, and who pays. */
export const managers = may('ManageUsers', 'Commerce')

/**
 * What only who manages members may know about them. It stands beside the member's record, in `memberDetails`, and goes
 * when they leave. What an invitation says of it gets there as its person joins.
 */
export const forAdmins = {
  internalAdminNote: text,
} satisfies {[Field in keyof Member]?: {'.validate': string}}

/** What an admin fills in for somebody becomes a member's record, and is read with these before. */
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
    // The phone of somebody who was removed may still be open, and writes on. Staff are written to without joining.
    '.validate': either("newData.hasChild('email')", isOneOfStaff('$uid')),
    email: {
      // It goes only with the whole record: members are removed, and don't vanish by themselves.
      '.write': both('newData.exists()', ownOrManaged),
      // Only who it is joins, whoever else may change it later: members get each other's messages.
      '.validate': both(
        isLine,
        either(
          isKept,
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
      '.validate': both(isLine, either(isKept, right('ManageUsers'), staff, mayBe('newData.val()'))),
    }),
    phoneNumber: shortText,
    ...Object.fromEntries(Object.keys(forAdmins).map(field => [field, nothing])),
    // Whoever manages members writes to nobody in somebody else's name.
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
    // Who somebody is at the school is found out by the server. This is its copy, for the screens.
    wfIDs: profile({
      '.validate': isMap,
      $id: {'.validate': "newData.val() === root.child('schoolLinks/' + $app + '/' + $uid + '/' + $id).val()"},
    }),
    $field: profile(values(6)),
    privileges: {
      ...onCard,
      '.write': ownOrManaged,
      '.validate': isMap,
      // What an invitation gives, the server writes here.
      $key: {
        '.validate': either(givesRights, both(`!${isMap}`, isKept), keepsLimits),
        $limit: {'.validate': isMap, $choice: {'.validate': either(givesRights, both(`!${isMap}`, isKept))}},
      },
    },
  },
}
