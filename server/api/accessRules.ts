import type {PrivilegeKey} from '#/core/adminPrivileges'
import {platform} from '../../builds/settings.ts'

/*
 * Who may read and write what without asking the server. `npm run rules` writes this down as database.rules.json: the
 * hosted database's own language has no functions, so a rule that is said once here stands there many times.
 */

const app = "'apps/' + $app"
const me = `root.child(${app} + '/users/' + auth.uid)`
const config = `root.child(${app} + '/content/globalConfig')`
const metadata = "root.child('appsMetadata/' + $app)"

const both = (...conditions: string[]) => conditions.join(' && ')
const either = (...conditions: string[]) => `(${conditions.join(' || ')})`
/** Somebody signed in, for whom one of these holds. */
const when = (...conditions: string[]) => both('auth != null', either(...conditions))

const isOneOfStaff = `.matches(/^(${platform.superAdminUserIDs.join('|')})$/)`
const staff = `auth.uid${isOneOfStaff}`
const members = when(`${me}.child('email').exists()`, staff)
const right = (key: PrivilegeKey) =>
  either(`${me}.child('privileges/${key}').val() === true`, `${me}.child('privileges/${key}').hasChildren()`)
const may = (...keys: PrivilegeKey[]) => when(...keys.map(right), staff)
const anyAdmin = when(`${me}.child('privileges').exists()`, staff)
const self = 'auth.uid === $uid'

const isCreator = `${metadata}.child('creator').val() === auth.uid`
/** Nobody owns the app yet, or staff keep it for somebody who has still to come. */
const ownerless = both(
  `${metadata}.exists()`,
  either(
    `!${metadata}.child('creator').exists()`,
    both(`${config}.child('appIsUnclaimed').val() === true`, `${metadata}.child('creator').val()${isOneOfStaff}`),
  ),
)

/** Every account type's home screen may follow that of one member, who then writes them all. */
const isFollowed = both(
  `${config}.child('defaultPortalsConfig/trackOneHomeScreenForAllDefaults').val() === true`,
  `${config}.child('defaultPortalsConfig/userToTrack').val() === auth.uid`,
)
const arrange = when(
  ...(['EditAccountTypes', 'EditDefaultPortals', 'EditAllPortals'] as const).map(right),
  isFollowed,
  staff,
)

const edits = (screen: string) =>
  `root.child(${app} + '/content/allPortals/admins/' + ${screen} + '/editors/' + auth.uid).val() === true`
const screen = {'.write': when(right('EditAllPortals'), edits('$screen'), staff)}

/** What the invitation gives whose code was shown for the caller's own address. */
const grant = "root.child('invitationGrants/' + $app + '/' + auth.token.email.toLowerCase().replace('.', ','))"
const granted = (place: string) =>
  `root.child(${app} + '/userInvitations/users/' + ${grant}.val() + '/privileges/' + ${place})`
const isGranted = (place: string, test: (given: string) => string) => both(`${grant}.exists()`, test(granted(place)))
const isMap = 'newData.hasChildren()'
const same = (as: string) => both(`!${isMap}`, `newData.val() === ${as}.val()`)
/** A right to write to some account types and groups: neither limit may get lost. */
const asLimited = (as: string) =>
  both(
    isMap,
    `${as}.hasChildren()`,
    ...['accountTypes', 'groups'].map(limit => either(`newData.hasChild('${limit}')`, `!${as}.hasChild('${limit}')`)),
  )
const givesRights = either(right('ManageUsers'), staff, ownerless)

const inChat = `root.child(${app} + '/chats/' + $chat + '/members/' + auth.uid).val() === true`
const ownMark = {$uid: {'.write': both(members, self, 'data.parent().parent().exists()')}}

type Rules = {[place: string]: Rules | string | boolean}

const content: Rules = {
  globalConfig: {
    '.read': true,
    '.write': may('GlobalConfig'),
    appIsUnclaimed: {'.validate': either('newData.val() === data.val()', staff)},
    defaultPortalsConfig: {'.write': when(isCreator, right('EditDefaultPortals'), staff)},
  },
  appStoreInfo: {'.read': true, '.write': when(staff)},
  aa_version: {'.read': true},
  defaultPortals: {'.read': true, '.write': arrange},
  bannerMessage: {'.read': members, '.write': may('HomeScreenBanner')},
  allPortals: {
    '.read': members,
    // A title that is no text would blank the home screens that list it.
    metadata: {$screen: {...screen, txtName: {'.validate': 'newData.isString()'}}},
    content: {$screen: screen},
    admins: {$screen: {editors: {'.write': may('ManageUsers')}}},
  },
  dynamicForms: {
    '.read': members,
    $form: {
      $source: {
        $option: {
          // A list of ids as JSON text: members add themselves at its end and change nothing else.
          users: {
            '.write': both(
              members,
              either(
                both('!data.exists()', `newData.val() === '["' + auth.uid + '"]'`),
                `newData.val() === data.val().replace(']', ',"' + auth.uid + '"]')`,
              ),
            ),
          },
        },
      },
    },
  },
  $older: {'.read': members},
}

/** Other members' phones draw these as they are. */
const shownToAll = ['email', 'firstName', 'lastName', 'type', 'phoneNumber']
const ownOrManaged = when(self, right('ManageUsers'), staff)

const users: Rules = {
  '.read': members,
  $uid: {
    '.read': self,
    '.write': both('!newData.exists()', may('ManageUsers')),
    $field: {
      '.write': both("$field !== 'commerce'", ownOrManaged),
      '.validate': either(`!$field.matches(/^(${shownToAll.join('|')})$/)`, 'newData.isString()'),
    },
    privileges: {
      '.write': ownOrManaged,
      '.validate': isMap,
      $key: {
        '.validate': either(
          givesRights,
          same('data'),
          asLimited('data'),
          isGranted('$key', same),
          isGranted('$key', asLimited),
        ),
        $limit: {
          '.validate': isMap,
          $choice: {
            '.validate': either(givesRights, same('data'), isGranted("$key + '/' + $limit + '/' + $choice", same)),
          },
        },
      },
    },
  },
}

const chats: Rules = {
  $chat: {
    '.read': when('!data.exists()', `data.child('members/' + auth.uid).exists()`),
    '.write': both(members, '!data.exists()', "newData.child('members/' + auth.uid).val() === true"),
    members: {
      $uid: {
        '.write': both('auth != null', inChat, 'data.val() === true', 'newData.exists()'),
        // The id of a chat between two holds both of theirs: nobody else can sit in it before they come.
        '.validate': both('newData.val() === true', either('$chat.length === 20', '$chat.contains($uid)')),
      },
    },
    thread: {
      $time: {
        '.write': both('auth != null', inChat, '!data.exists()', 'newData.exists()'),
        '.validate': "newData.child('sender').val() === auth.uid",
      },
    },
    notification: {'.write': both('auth != null', inChat)},
    userNotificationKey: {'.write': both('auth != null', inChat)},
  },
}

const feedScreen = "root.child('feedScreens/' + $app + '/' + $feed).val()"

export const accessRules: Rules = {
  rules: {
    appsMetadata: {
      '.read': true,
      $app: {
        // Everybody's directory draws these: one odd value would break it for all.
        name: {'.write': may('GlobalConfig'), '.validate': 'newData.isString()'},
        public: {'.write': may('Publish'), '.validate': 'newData.isBoolean()'},
        locked: {'.write': may('Publish'), '.validate': 'newData.isBoolean()'},
        hideInVantilo: {'.write': when(staff)},
        creator: {'.write': both(members, 'newData.val() === auth.uid', ownerless)},
      },
    },
    metaApps: {'.read': true, '.write': when(staff)},
    users: {$uid: {'.read': self, $field: {'.write': both("$field !== 'commerce'", self)}}},
    scheduledEvents: {$app: {'.read': anyAdmin}},
    apps: {
      $app: {
        content,
        userAccountConfig: {
          '.read': true,
          accountTypes: {
            // Without any account types yet, whoever may arrange home screens brings the app up to date.
            '.write': either(may('EditAccountTypes'), both('!data.exists()', arrange)),
            $type: {defaultPortals: {'.write': arrange}},
          },
          fields: {'.write': may('GlobalConfig', 'TextAndCall')},
        },
        userGroups: {'.read': members, '.write': may('EditUserGroups')},
        users,
        userInvitations: {'.read': may('ManageUsers'), '.write': may('ManageUsers')},
        security: {
          '.read': may('Publish', 'EditAccountTypes'),
          lockedPasscode: {'.write': may('Publish')},
          accountTypes: {'.write': may('EditAccountTypes')},
        },
        notifications: {'.read': may('PushNotifications'), all: {$id: {'.read': members}}},
        chats,
        activityFeeds: {
          $feed: {
            '.read': members,
            posts: {$post: {likes: ownMark, rsvps: ownMark, comments: {$comment: {likes: ownMark}}}},
            subscribers: {
              $uid: {
                '.write': either(
                  both(members, self),
                  may('ManageUsers', 'EditAllPortals'),
                  both('auth != null', `${feedScreen} != null`, edits(feedScreen)),
                ),
              },
            },
          },
        },
        forms: {'.read': anyAdmin},
        textsAndCalls: {'.read': may('TextAndCall', 'PushNotifications')},
        commerce: {'.read': members},
        wfChildren: {
          '.read': when(`${me}.child('wfIDs').exists()`, right('ManageUsers'), right('Commerce'), staff),
          '.write': may('ManageUsers', 'Commerce'),
        },
      },
    },
  },
}
