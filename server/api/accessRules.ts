import {editionIDs} from '../../builds/catalogue.ts'
import {arrange, both, either, may, mayOwn, members, owns, self, staff, when} from './access/callers.ts'
import {chats} from './access/chats.ts'
import {content} from './access/content.ts'
import {activityFeeds} from './access/feeds.ts'
import {forAdmins, invited, managers, users} from './access/members.ts'
import {
  isHere,
  isKept,
  isLine,
  isMap,
  isWhole,
  keeps,
  line,
  mark,
  nothing,
  type Rules,
  text,
  values,
} from './access/values.ts'

/*
 * Who may read and write what without asking the server. `npm run rules` writes this down as database.rules.json: the
 * hosted database's own language has no functions, so a rule that is said once here stands there many times.
 */

/** Staff may keep it to themselves which apps of an edition go public. Whoever takes theirs back may do that. */
const mayPublish = either(
  'newData.val() !== true',
  isKept,
  staff,
  both(
    ...editionIDs.map(
      id =>
        `!(root.child('metaApps/${id}/appCreation/publishingDisabled').val() === true && root.child('metaApps/${id}/apps/' + $app).exists())`,
    ),
  ),
)

/** Whoever changes a part of a phone's record leaves its secret as it stands: so what shows it differs each time. */
const showsSecret = (of = '') => `newData.child('proof').val() === data.child('secret').val()${of}`

const isPayer = "data.child('billingUserID').val() === auth.uid"

export const accessRules: Rules = {
  rules: {
    appsMetadata: {
      '.read': true,
      $app: {
        // Everybody's directory draws these: one odd value would break it for all.
        name: {'.write': may('GlobalConfig'), '.validate': isLine},
        public: {'.write': both(may('Publish'), mayPublish), '.validate': 'newData.isBoolean()'},
        locked: {'.write': may('Publish'), '.validate': 'newData.isBoolean()'},
        hideInVantilo: {'.write': when(staff)},
        creator: {'.write': both(members, 'newData.val() === auth.uid', either(owns, mayOwn))},
      },
    },
    metaApps: {'.read': true, '.write': when(staff)},
    // The answer to whoever made an app holds its secret. Nobody can read it here, or repeat it without knowing it.
    appMakers: {
      $app: {
        shown: {
          $uid: {'.write': both(self, "newData.val() === data.parent().parent().child('secret').val()")},
        },
      },
    },
    // Whom a phone shows messages to. Others know its push token, but not the secret that passes it on.
    pushTokens: {
      $token: {
        '.write': either(
          both(
            'auth != null',
            "newData.child('uid').val() === auth.uid",
            either('!data.exists()', "data.child('uid').val() === auth.uid", showsSecret(' + auth.uid')),
          ),
          // Whoever signed out without a connection isn't signed in when the phone can tell of it.
          both(showsSecret(), keeps('secret'), keeps('uid'), "newData.child('isSignedOut').exists()"),
        ),
        '.validate': "newData.hasChildren(['secret', 'at'])",
        at: {'.validate': 'newData.val() === now'},
        isSignedOut: mark,
        $field: line,
      },
    },
    // Nothing is stored here. What was decided comes with its time, and in time, or not at all.
    decidedAt: {$time: {'.write': both('!newData.exists()', `$time > '' + (now - ${2 * 60_000})`)}},
    users: {$uid: {'.read': self, commerce: {'.write': false}, $field: {'.write': self, ...values(2)}}},
    scheduledEvents: {$app: {'.read': may('PushNotifications', 'ManageUsers')}},
    // Copies of the records below `users`, each with what its readers may know.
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
    // An admin sees whether an invitation has gone to the address that it has now.
    invitationsMailed: {$app: {'.read': may('ManageUsers')}},
    apps: {
      $app: {
        content,
        userAccountConfig: {
          '.read': true,
          accountTypes: {
            // Without any account types yet, whoever may arrange home screens brings the app up to date.
            '.write': either(may('EditAccountTypes'), both('!data.exists()', arrange)),
            '.validate': isMap,
            $type: {
              '.validate': isWhole('title', 'icon'),
              title: line,
              icon: text,
              defaultPortals: {'.write': arrange},
            },
          },
          // Whoever signs up answers all of these.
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
          // An admin's list may be old: what they change of a used or revoked invitation must not bring back a part of it.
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
          // Parents ask for one child at a time, and learn of no other payer than themselves.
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
