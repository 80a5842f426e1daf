import {editionIDs} from '../../builds/catalogue.ts'
import {arrange, both, either, may, mayOwn, members, owns, self, staff, when} from './access/callers.ts'
import {chats} from './access/chats.ts'
import {content} from './access/content.ts'
import {activityFeeds} from './access/feeds.ts'
import {forAdmins, invited, managers, users} from './access/members.ts'
import {
  isFieldUnchanged,
  isHere,
  isLine,
  isMap,
  isUnchanged,
  isWhole,
  line,
  mark,
  nothing,
  type Rules,
  text,
  values,
} from './access/values.ts'

/*
 * The access rules of the database, for everything that doesn't go through the API. `npm run rules` writes them to
 * database.rules.json. Much is repeated there, since the hosted database's rule language has no functions.
 */

/** Staff can reserve publishing the apps of an edition to themselves. Admins may still unpublish their own app. */
const mayPublish = either(
  'newData.val() !== true',
  isUnchanged,
  staff,
  both(
    ...editionIDs.map(
      id =>
        `!(root.child('metaApps/${id}/appCreation/publishingDisabled').val() === true && root.child('metaApps/${id}/apps/' + $app).exists())`,
    ),
  ),
)

/**
 * Proves that the writer knows the secret in a phone's record. The proof is different for each user and purpose.
 * Otherwise the one that is already stored would also allow partial updates by people who don't know the secret.
 */
const showsSecret = (of = '') => `newData.child('proof').val() === data.child('secret').val()${of}`

const isPayer = "data.child('billingUserID').val() === auth.uid"

export const accessRules: Rules = {
  rules: {
    appsMetadata: {
      '.read': true,
      $app: {
        // Everybody's directory shows these fields. One invalid value would break it for all users.
        name: {'.write': may('GlobalConfig'), '.validate': isLine},
        public: {'.write': both(may('Publish'), mayPublish), '.validate': 'newData.isBoolean()'},
        locked: {'.write': may('Publish'), '.validate': 'newData.isBoolean()'},
        hideInVantilo: {'.write': when(staff)},
        creator: {'.write': both(members, 'newData.val() === auth.uid', either(owns, mayOwn))},
      },
    },
    metaApps: {'.read': true, '.write': when(staff)},
    // The secret of a new app, which only the reply to its creator contains. Nobody can read it here, or write it to
    // `shown` without knowing it.
    appMakers: {
      $app: {
        shown: {
          $uid: {'.write': both(self, "newData.val() === data.parent().parent().child('secret').val()")},
        },
      },
    },
    // The user whose messages a phone shows. Others may know its push token, but not the secret that is needed to
    // assign it to another user.
    pushTokens: {
      $token: {
        '.write': either(
          both(
            'auth != null',
            "newData.child('uid').val() === auth.uid",
            either('!data.exists()', "data.child('uid').val() === auth.uid", showsSecret(' + auth.uid')),
          ),
          // If somebody signs out offline, the phone reports it later, when they are no longer signed in. So the secret
          // is enough.
          both(
            showsSecret(),
            isFieldUnchanged('secret'),
            isFieldUnchanged('uid'),
            "newData.child('isSignedOut').exists()",
          ),
        ),
        '.validate': "newData.hasChildren(['secret', 'at'])",
        at: {'.validate': 'newData.val() === now'},
        isSignedOut: mark,
        $field: line,
      },
    },
    // Nothing is stored here. An update that must not arrive late includes an empty write to the time of the user's
    // decision, which is refused after two minutes.
    decidedAt: {$time: {'.write': both('!newData.exists()', `$time > '' + (now - ${2 * 60_000})`)}},
    users: {$uid: {'.read': self, commerce: {'.write': false}, $field: {'.write': self, ...values(2)}}},
    scheduledEvents: {$app: {'.read': may('PushNotifications', 'ManageUsers')}},
    // Copies of the records below `users`, each with the fields that its readers may know.
    memberCards: {$app: {'.read': members}},
    memberRecords: {$app: {'.read': managers}},
    memberDetails: {
      $app: {
        '.read': may('ManageUsers'),
        $uid: Object.fromEntries(
          Object.entries(forAdmins).map(([field, rule]) => [
            field,
            {'.write': may('ManageUsers'), '.validate': both(rule['.validate'], isHere)},
          ]),
        ),
      },
    },
    // Shows admins whether an invitation was sent to its current e-mail address.
    invitationsMailed: {$app: {'.read': may('ManageUsers')}},
    apps: {
      $app: {
        content,
        userAccountConfig: {
          '.read': true,
          accountTypes: {
            // Older apps have no account types yet. Their admins create them when they arrange home screens.
            '.write': either(may('EditAccountTypes'), both('!data.exists()', arrange)),
            '.validate': isMap,
            $type: {
              '.validate': isWhole('title', 'icon'),
              title: line,
              icon: text,
              defaultPortals: {'.write': arrange},
            },
          },
          // Everybody who signs up has to answer these questions, so they must be valid.
          fields: {
            '.write': may('GlobalConfig', 'TextAndCall'),
            '.validate': isMap,
            $field: {'.validate': isMap, title: line, $setting: values(0)},
          },
        },
        userGroups: {
          '.read': members,
          '.write': may('EditUserGroups'),
          '.validate': isMap,
          all: {$group: {'.validate': isMap, name: line}},
        },
        users,
        userInvitations: {
          '.read': may('ManageUsers'),
          // An admin's list may be outdated. Editing an invitation that was used or removed meanwhile must not restore
          // a part of it.
          users: {$key: {'.write': both(may('ManageUsers'), either('data.exists()', '!newData.exists()')), ...invited}},
        },
        security: {
          '.read': may('Publish'),
          lockedPasscode: {'.write': may('Publish'), ...line},
          accountTypes: {
            '.read': may('EditAccountTypes'),
            '.write': may('EditAccountTypes'),
            $type: {lockedPasscode: line, $field: nothing},
          },
        },
        notifications: {'.read': may('PushNotifications'), all: {$id: {'.read': members}}},
        chats,
        activityFeeds,
        forms: {'.read': may('EditAllPortals')},
        textsAndCalls: {'.read': may('TextAndCall')},
        commerce: {'.read': members},
        wfChildren: {
          '.read': may('ManageUsers', 'Commerce'),
          '.write': may('ManageUsers', 'Commerce'),
          // Parents read the record of one child at a time, and learn who pays only if it is themselves.
          $child: {
            '.read': both(members, either('!data.exists()', isPayer)),
            '.validate': isMap,
            billingUserID: line,
            $field: nothing,
          },
        },
      },
    },
  },
}
