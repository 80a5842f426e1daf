import type {Member} from '#/core/records'
import {
  adminsWith,
  allOf,
  anyOf,
  hasPrivilege,
  isOneOfStaff,
  isOwner,
  isSelf,
  isStaff,
  membersAndStaff,
  signedInAs,
} from './callers.ts'
import {isCallersEmail, mayHaveType, mayJoin} from './joining.ts'
import {
  isMap,
  isShortText,
  isUnchanged,
  notAllowed,
  onlyTrue,
  type Rules,
  shortText,
  text,
  valuesNestedUpTo,
} from './values.ts'

/**
 * Whether a changed privilege keeps its limits `accountTypes` and `groups`. Members who can't grant privileges may
 * remove entries from the limits of their own privileges, but not a whole limit: a privilege without limits covers
 * everybody.
 */
const keepsLimits = allOf(
  isMap,
  'data.hasChildren()',
  ...['accountTypes', 'groups'].map(limit => anyOf(`newData.hasChild('${limit}')`, `!data.hasChild('${limit}')`)),
)
const mayGrantPrivileges = anyOf(hasPrivilege('ManageUsers'), isStaff, isOwner)

const selfOrManagers = signedInAs(isSelf, hasPrivilege('ManageUsers'), isStaff)
const profileField = (rules: Rules): Rules => ({'.write': selfOrManagers, ...rules})
const profileText = profileField(shortText)
/** For fields that all members of the app may read. `memberCards` contains copies of them. */
const readableByMembers = {'.read': membersAndStaff}
/** Admins who manage members or payments, and staff. They may read the contact data of all members. */
export const contactDataReaders = adminsWith('ManageUsers', 'Commerce')

/**
 * Fields that only admins who manage members may read. They are stored in `memberDetails` instead of the member's
 * record, and deleted when the member leaves. An invitation can contain them, too. When the invited person joins, they
 * are copied to `memberDetails`.
 */
export const adminOnlyFields = {
  internalAdminNote: text,
} satisfies {[Field in keyof Member]?: {'.validate': string}}

/**
 * Rules for an invitation. Its fields become a member's record when the person joins, and admins see them in the member
 * list before.
 */
export const invitationRules: Rules = {
  '.validate': isMap,
  ...Object.fromEntries(['email', 'firstName', 'lastName', 'type', 'phoneNumber'].map(field => [field, shortText])),
  ...adminOnlyFields,
  $field: valuesNestedUpTo(6),
}

export const users: Rules = {
  $uid: {
    '.read': isSelf,
    '.write': allOf('!newData.exists()', adminsWith('ManageUsers')),
    // Refuses records without an e-mail address. Otherwise, a removed member who still has the app open could restore a
    // part of their record. Exception: staff who haven't joined have no e-mail address here, but can get messages.
    '.validate': anyOf("newData.hasChild('email')", isOneOfStaff('$uid')),
    email: {
      // Members can't remove their own e-mail address, which would hide them from the member list. Only the whole
      // record can be deleted.
      '.write': allOf('newData.exists()', selfOrManagers),
      // Only the person themselves can join, and only with the e-mail address of their account, since messages go to
      // that address. Admins may change it later, and staff at any time.
      '.validate': allOf(
        isShortText,
        anyOf(
          isUnchanged,
          allOf('data.exists()', hasPrivilege('ManageUsers')),
          isStaff,
          allOf(isSelf, isCallersEmail('newData'), anyOf('data.exists()', mayJoin)),
        ),
      ),
    },
    firstName: {...readableByMembers, ...profileText},
    lastName: {...readableByMembers, ...profileText},
    groups: {...readableByMembers, ...profileField(valuesNestedUpTo(6))},
    type: profileField({
      ...readableByMembers,
      '.validate': allOf(
        isShortText,
        anyOf(isUnchanged, hasPrivilege('ManageUsers'), isStaff, mayHaveType('newData.val()')),
      ),
    }),
    phoneNumber: profileText,
    // The fields that only admins may read are in `memberDetails`, not here.
    ...Object.fromEntries(Object.keys(adminOnlyFields).map(field => [field, notAllowed])),
    // The inbox. Admins who manage members can't write to it, or they could write messages in other people's names.
    notifications: {
      '.write': signedInAs(isSelf, isStaff),
      '.validate': isMap,
      all: {
        '.indexOn': 'chat',
        '.validate': isMap,
        $entry: {'.validate': isMap, unopened: onlyTrue, $field: text},
      },
      preferences: {'.read': contactDataReaders, ...valuesNestedUpTo(1)},
      $flag: valuesNestedUpTo(1),
    },
    commerce: {'.write': false},
    // The member's ids at the connected school. The server decides them in `schoolLinks`, and this is a copy for the
    // app's screens.
    wfIDs: profileField({
      '.validate': isMap,
      $id: {'.validate': "newData.val() === root.child('schoolLinks/' + $app + '/' + $uid + '/' + $id).val()"},
    }),
    // Enough levels for the deepest fields: saved answers to forms, and the filters of the billing screens.
    $field: profileField(valuesNestedUpTo(6)),
    privileges: {
      ...readableByMembers,
      '.write': selfOrManagers,
      '.validate': isMap,
      // These rules needn't allow the privileges of an invitation: the server itself writes them.
      $key: {
        '.validate': anyOf(mayGrantPrivileges, allOf(`!${isMap}`, isUnchanged), keepsLimits),
        $limit: {
          '.validate': isMap,
          $choice: {'.validate': anyOf(mayGrantPrivileges, allOf(`!${isMap}`, isUnchanged))},
        },
      },
    },
  },
}
