import {editionIDs} from '../../builds/catalogue.ts'
import {
  adminsWith,
  allOf,
  anyOf,
  isOwner,
  isSelf,
  isStaff,
  mayArrangeDefaultHomeScreens,
  mayClaimApp,
  membersAndStaff,
  signedInAs,
} from './access/callers.ts'
import {chats} from './access/chats.ts'
import {content} from './access/content.ts'
import {activityFeeds} from './access/feeds.ts'
import {adminOnlyFields, contactDataReaders, invitationRules, users} from './access/members.ts'
import {
  belongsToMember,
  hasFieldsIfNew,
  isFieldUnchanged,
  isMap,
  isShortText,
  isUnchanged,
  notAllowed,
  onlyTrue,
  type Rules,
  shortText,
  text,
  valuesNestedUpTo,
} from './access/values.ts'

/*
 * The access rules of the database, for everything that doesn't go through the API. `npm run rules` writes them to
 * database.rules.json. Much is repeated there, since the hosted database's rule language has no functions. In this
 * language, `data` is the stored value, `newData` the one after the write, and `$app` a part of the path.
 */

/**
 * Whether the caller may set this value of `public`. Staff can reserve publishing the apps of an edition to themselves.
 * Admins may still unpublish their own app.
 */
const mayPublish = anyOf(
  'newData.val() !== true',
  isUnchanged,
  isStaff,
  allOf(
    ...editionIDs.map(
      id =>
        `!(root.child('metaApps/${id}/appCreation/publishingDisabled').val() === true && root.child('metaApps/${id}/apps/' + $app).exists())`,
    ),
  ),
)

/**
 * Whether the writer knows the secret in a phone's record. As proof, the writer stores the secret again, followed by
 * `suffix`. The proof stays in the record, so it also counts for later writes that change only other fields. That's why
 * `suffix` differs for each user and purpose: otherwise, people who don't know the secret could use the stored proof.
 */
const showsSecret = (suffix = '') => `newData.child('proof').val() === data.child('secret').val()${suffix}`

const isPayer = "data.child('billingUserID').val() === auth.uid"

export const accessRules: Rules = {
  rules: {
    appsMetadata: {
      '.read': true,
      $app: {
        // The directory of apps loads these fields of all apps. One invalid value would break it for all users.
        name: {'.write': adminsWith('GlobalConfig'), '.validate': isShortText},
        public: {'.write': allOf(adminsWith('Publish'), mayPublish), '.validate': 'newData.isBoolean()'},
        locked: {'.write': adminsWith('Publish'), '.validate': 'newData.isBoolean()'},
        hideInVantilo: {'.write': signedInAs(isStaff)},
        creator: {'.write': allOf(membersAndStaff, 'newData.val() === auth.uid', anyOf(isOwner, mayClaimApp))},
      },
    },
    metaApps: {'.read': true, '.write': signedInAs(isStaff)},
    // Proves who created an app. The server stores a secret here that no client can read, and sends it only to the
    // device on which the app was created. As proof, this device writes the secret to `shown`.
    appMakers: {
      $app: {
        shown: {
          $uid: {'.write': allOf(isSelf, "newData.val() === data.parent().parent().child('secret').val()")},
        },
      },
    },
    // The user whose messages a phone shows. Other people may know the phone's push token, but not the secret that is
    // needed to assign the phone to another user.
    pushTokens: {
      $token: {
        '.write': anyOf(
          allOf(
            'auth != null',
            "newData.child('uid').val() === auth.uid",
            anyOf('!data.exists()', "data.child('uid').val() === auth.uid", showsSecret(' + auth.uid')),
          ),
          // If somebody signs out offline, the phone reports it later, when they are no longer signed in. So the secret
          // is enough.
          allOf(
            showsSecret(),
            isFieldUnchanged('secret'),
            isFieldUnchanged('uid'),
            "newData.child('isSignedOut').exists()",
          ),
        ),
        '.validate': "newData.hasChildren(['secret', 'at'])",
        at: {'.validate': 'newData.val() === now'},
        isSignedOut: onlyTrue,
        $field: shortText,
      },
    },
    // Refuses changes that arrive more than two minutes after the user made them, since other people may have changed
    // the same data meanwhile. For this, the update also writes null to `decidedAt/<time of the change>`. That stores
    // nothing, but if this rule refuses the path, the database refuses the whole update.
    decidedAt: {$time: {'.write': allOf('!newData.exists()', `$time > '' + (now - ${2 * 60_000})`)}},
    users: {$uid: {'.read': isSelf, commerce: {'.write': false}, $field: {'.write': isSelf, ...valuesNestedUpTo(2)}}},
    scheduledEvents: {$app: {'.read': adminsWith('PushNotifications', 'ManageUsers')}},
    // Copies of the members' records, each with the fields that its readers may see.
    memberCards: {$app: {'.read': membersAndStaff}},
    memberRecords: {$app: {'.read': contactDataReaders}},
    memberDetails: {
      $app: {
        '.read': adminsWith('ManageUsers'),
        // These fields aren't copies: the member's own record doesn't contain them.
        $uid: Object.fromEntries(
          Object.entries(adminOnlyFields).map(([field, rule]) => [
            field,
            {'.write': adminsWith('ManageUsers'), '.validate': allOf(rule['.validate'], belongsToMember)},
          ]),
        ),
      },
    },
    // Shows admins whether an invitation was sent to its current e-mail address.
    invitationsMailed: {$app: {'.read': adminsWith('ManageUsers')}},
    apps: {
      $app: {
        content,
        userAccountConfig: {
          '.read': true,
          accountTypes: {
            // Older apps have no account types yet. Their admins create them when they arrange home screens.
            '.write': anyOf(adminsWith('EditAccountTypes'), allOf('!data.exists()', mayArrangeDefaultHomeScreens)),
            '.validate': isMap,
            $type: {
              '.validate': hasFieldsIfNew('title', 'icon'),
              title: shortText,
              icon: text,
              defaultPortals: {'.write': mayArrangeDefaultHomeScreens},
            },
          },
          // Everybody who signs up gets these questions, so they must be valid.
          fields: {
            '.write': adminsWith('GlobalConfig', 'TextAndCall'),
            '.validate': isMap,
            $field: {'.validate': isMap, title: shortText, $setting: valuesNestedUpTo(0)},
          },
        },
        userGroups: {
          '.read': membersAndStaff,
          '.write': adminsWith('EditUserGroups'),
          '.validate': isMap,
          all: {$group: {'.validate': isMap, name: shortText}},
        },
        users,
        userInvitations: {
          '.read': adminsWith('ManageUsers'),
          // An admin's list may be outdated. Editing an invitation that was used or removed meanwhile must not restore
          // a part of it.
          users: {
            $key: {
              '.write': allOf(adminsWith('ManageUsers'), anyOf('data.exists()', '!newData.exists()')),
              ...invitationRules,
            },
          },
        },
        security: {
          '.read': adminsWith('Publish'),
          lockedPasscode: {'.write': adminsWith('Publish'), ...shortText},
          accountTypes: {
            '.read': adminsWith('EditAccountTypes'),
            '.write': adminsWith('EditAccountTypes'),
            $type: {lockedPasscode: shortText, $field: notAllowed},
          },
        },
        notifications: {'.read': adminsWith('PushNotifications'), all: {$id: {'.read': membersAndStaff}}},
        chats,
        activityFeeds,
        forms: {'.read': adminsWith('EditAllPortals')},
        textsAndCalls: {'.read': adminsWith('TextAndCall')},
        commerce: {'.read': membersAndStaff},
        wfChildren: {
          '.read': adminsWith('ManageUsers', 'Commerce'),
          '.write': adminsWith('ManageUsers', 'Commerce'),
          // Parents read the record of one child at a time, and learn who pays only if it is themselves.
          $child: {
            '.read': allOf(membersAndStaff, anyOf('!data.exists()', isPayer)),
            '.validate': isMap,
            billingUserID: shortText,
            $field: notAllowed,
          },
        },
      },
    },
  },
}
