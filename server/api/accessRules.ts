import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {Member} from '#/core/records'
import {editionIDs, ownBuilds} from '../../builds/catalogue.ts'
import {platform} from '../../builds/settings.ts'

/*
 * Who may read and write what without asking the server. `npm run rules` writes this down as database.rules.json: the
 * hosted database's own language has no functions, so a rule that is said once here stands there many times.
 */

const minute = 60_000
const day = 24 * 60 * minute

const app = "'apps/' + $app"
const me = `root.child(${app} + '/users/' + auth.uid)`
const config = `root.child(${app} + '/content/globalConfig')`
const metadata = "root.child('appsMetadata/' + $app)"

const both = (...conditions: string[]) => conditions.join(' && ')
const either = (...conditions: string[]) => `(${conditions.join(' || ')})`
/** Somebody signed in, for whom one of these holds. */
const when = (...conditions: string[]) => both('auth != null', either(...conditions))

/** The hosted database refuses a choice without choices. */
const isOneOfStaff = (uid: string) =>
  platform.superAdminUserIDs.length > 0 ? `${uid}.matches(/^(${platform.superAdminUserIDs.join('|')})$/)` : 'false'
const staff = isOneOfStaff('auth.uid')
const isMember = `${me}.child('email').exists()`
const members = when(isMember, staff)
const right = (key: PrivilegeKey) =>
  either(`${me}.child('privileges/${key}').val() === true`, `${me}.child('privileges/${key}').hasChildren()`)
const may = (...keys: PrivilegeKey[]) => when(...keys.map(right), staff)
const self = 'auth.uid === $uid'
const isKept = 'newData.val() === data.val()'
/** Whoever changes a part of a phone's record leaves its secret as it stands: so what shows it differs each time. */
const showsSecret = (of = '') => `newData.child('proof').val() === data.child('secret').val()${of}`
const keeps = (field: string) => `newData.child('${field}').val() === data.child('${field}').val()`

const creator = `${metadata}.child('creator')`
/** Whoever was removed from an app keeps nothing but the way back. */
const owns = both(isMember, `${creator}.val() === auth.uid`)
const isUnclaimed = `${config}.child('appIsUnclaimed').val() === true`
const isMaker = "root.child('appMakers/' + $app + '/shown/' + auth.uid).exists()"
/** Nobody owns the app yet. It goes to whoever made it, or, when it was built for somebody, to the first who comes. */
const mayOwn = both(
  `${metadata}.exists()`,
  either(
    both(`!${creator}.exists()`, either(isUnclaimed, isMaker)),
    both(isUnclaimed, isOneOfStaff(`${creator}.val()`)),
  ),
)

/** Every account type's home screen may follow that of one member, who then writes them all. */
const isFollowed = both(
  isMember,
  `${config}.child('defaultPortalsConfig/trackOneHomeScreenForAllDefaults').val() === true`,
  `${config}.child('defaultPortalsConfig/userToTrack').val() === auth.uid`,
)
const arrange = when(
  ...(['EditAccountTypes', 'EditDefaultPortals', 'EditAllPortals'] as const).map(right),
  isFollowed,
  staff,
)

/**
 * What the caller has shown to get in, as the server notes it, counts while it is what opens the door: the passcode, or an
 * invitation that is for the same address. Without any passcode, a school's word is noted as an empty one.
 */
const opened = "root.child('opened/' + $app + '/' + auth.uid)"
function isOpened(door: string, place: string) {
  const [shown, passcode] = [`${opened}.child(${door})`, `root.child(${app} + '/security/' + ${place})`]
  const isSame = both(`${shown}.isString()`, `${shown}.val() === ${passcode}.val()`)
  return either(isSame, both(`${shown}.val() === ''`, `!${passcode}.exists()`))
}
const invitation = `root.child(${app} + '/userInvitations/users/' + ${opened}.child('invitation/key').val())`
const isInvited = both(
  `${opened}.child('invitation').exists()`,
  `${invitation}.child('email').val() === ${opened}.child('invitation/email').val()`,
)
/** Builds of one app have no door before it. */
const mayEnter = either(
  `${metadata}.child('locked').val() !== true`,
  ...ownBuilds.map(({databaseAppID}) => `$app === '${databaseAppID}'`),
  isOpened("'app'", "'lockedPasscode'"),
  isInvited,
  `${creator}.val() === auth.uid`,
  mayOwn,
)
/** Others at the school can sign in to an account that it has made, too, until its owner has shown the address by mail. */
const mayJoin = both(
  mayEnter,
  either(
    'auth.token.school == null',
    "root.child('schoolConnections/' + $app + '/schoolID').val() === auth.token.school",
  ),
)
const isCallers = (address: string) => `${address}.val().toLowerCase() === auth.token.email.toLowerCase()`
const mayBe = (type: string) =>
  either(
    `${config}.child('granularSecurityEnabled').val() !== true`,
    `root.child(${app} + '/userAccountConfig/accountTypes/' + ${type} + '/locked').val() !== true`,
    isOpened(`'types/' + ${type}`, `'accountTypes/' + ${type} + '/lockedPasscode'`),
    both(isInvited, `${invitation}.child('type').val() === ${type}`, isCallers(`${invitation}.child('email')`)),
    owns,
    mayOwn,
  )

const edits = (screen: string) =>
  both(
    isMember,
    `root.child(${app} + '/content/allPortals/admins/' + ${screen} + '/editors/' + auth.uid).val() === true`,
  )
/** A feed belongs to its first screen. By showing it on theirs, the editors of another one would get around its limits. */
const screenOfFeed = "root.child('feedScreens/' + $app + '/' + newData.val())"
const isOwnFeed = both(
  'newData.isString()',
  'newData.val().matches(/^[A-Za-z0-9_-]+$/)',
  either(isKept, `!${screenOfFeed}.exists()`, `${screenOfFeed}.val() === $screen`, right('EditAllPortals'), staff),
)

const isMap = 'newData.hasChildren()'
/** Somebody who had a record open while it was deleted must not bring back a part of it. */
const isWhole = (...fields: string[]) =>
  both(isMap, either('data.exists()', `newData.hasChildren(['${fields.join("', '")}'])`))

/** A right to write to some account types and groups: neither limit may get lost. */
const keepsLimits = both(
  isMap,
  'data.hasChildren()',
  ...['accountTypes', 'groups'].map(limit => either(`newData.hasChild('${limit}')`, `!data.hasChild('${limit}')`)),
)
const givesRights = either(right('ManageUsers'), staff, owns)

const inChat = both(members, `root.child(${app} + '/chats/' + $chat + '/members/' + auth.uid).val() === true`)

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

type Rules = {[place: string]: Rules | string | boolean}

// What people write about themselves is loaded by all others, so it has a type and a size.
const short = 300
const long = 10_000
const isText = (longest: number) => both('newData.isString()', `newData.val().length <= ${longest}`)
const isTrue = 'newData.val() === true'
/**
 * A colleague's list may be old: whoever was removed meanwhile would find there what was chosen for them once they are
 * back.
 */
const isHere = either(`root.child(${app} + '/users/' + $uid + '/email').exists()`, isOneOfStaff('$uid'))
const isValue = either(isText(long), 'newData.isNumber()', 'newData.isBoolean()')
/** A value, or as many as there are in maps so many levels deep: the hosted database can't count them. */
function values(levels: number): Rules {
  if (levels === 0) return {'.validate': isValue}
  const name = `$level${levels}`
  const {'.validate': test, ...below} = values(levels - 1)
  // Others show what they find as a text, which a map with an entry of this name can't become.
  return {
    '.validate': either(isMap, isValue),
    [name]: {'.validate': both(`${name} !== 'toString'`, `${test}`), ...below},
  }
}

/** What the platform's staff switch on for an app. Its admins neither change it nor take it away. */
const keepsSwitches = either(
  both(
    ...[
      'appIsUnclaimed',
      'commerceEnabled',
      'commerceBillingEnabled',
      'wrenfieldIntegrationEnabled',
      // Locked account types and limited rights hold only with it.
      'granularSecurityEnabled',
    ].map(keeps),
  ),
  staff,
)
/** Whose home screen everybody gets. Whoever removes members ends it, since nobody who is gone is followed. */
const followed = 'defaultPortalsConfig'
const keepsFollowed = either(
  both(...['trackOneHomeScreenForAllDefaults', 'userToTrack'].map(field => keeps(`${followed}/${field}`))),
  owns,
  right('EditDefaultPortals'),
  both(`!newData.child('${followed}').exists()`, right('ManageUsers')),
  staff,
)
/** Half a colour, such as "#24", would leave white titles on a white bar. */
const isColor =
  'newData.val().matches(/^(#([0-9a-fA-F]{3}|[0-9a-fA-F]{6}|[0-9a-fA-F]{8})|[a-zA-Z]+|(rgb|hsl)a?[(].+[)])$/)'
const color = {'.validate': both(isText(short), either(isKept, isColor))}
const texts = {'.validate': isMap, $text: {'.validate': isText(long)}}

/** In a list of ids as JSON text. */
const ownID = `'"' + auth.uid + '"'`
const othersIn = (list: string) =>
  `${list}.val().replace(',' + ${ownID}, '').replace(${ownID} + ',', '').replace(${ownID}, '')`
const namesNobody = 'data.val().matches(/^[\\[\\] ]*$/)'
const places = "data.parent().child('maxUsers')"
const hasRoom = either(
  `!${places}.isNumber()`,
  `${places}.val() === 0`,
  `newData.val().length - newData.val().replace(',', '').length < ${places}.val()`,
)

// Every home screen draws with what stands here, and one value of another type would blank it.
const content: Rules = {
  globalConfig: {
    '.read': true,
    '.write': both('newData.exists()', may('GlobalConfig')),
    '.validate': both(isMap, keepsSwitches, keepsFollowed),
    names: {'.validate': isMap, $name: {'.validate': isText(short)}},
    descriptionLong: {'.validate': isText(long)},
    termsOfServiceLink: {'.validate': isText(long)},
    advancedAnalyticsLink: {'.validate': isText(long)},
    welcomeScreenButton: texts,
    appDesigner: texts,
    colors: {'.validate': isMap, bannerMessage: {'.validate': isMap, $type: color}, $color: color},
    defaultPortalsConfig: {
      '.write': when(owns, right('EditDefaultPortals'), right('ManageUsers'), staff),
      '.validate': isMap,
      $setting: values(0),
    },
    $setting: values(1),
  },
  appStoreInfo: {'.read': true, '.write': when(staff)},
  aa_version: {'.read': true},
  defaultPortals: {'.read': true, '.write': arrange, '.validate': isMap},
  bannerMessage: {
    '.read': members,
    '.write': may('HomeScreenBanner'),
    '.validate': isMap,
    textItem: {'.validate': isMap, text: {'.validate': isText(long)}, $field: values(1)},
    buttonItem: {'.validate': isMap, title: {'.validate': isText(short)}, $field: values(2)},
    text: {'.validate': isText(long)},
    $field: values(0),
  },
  allPortals: {
    '.read': members,
    metadata: {
      $screen: {
        // Whoever looks after one screen doesn't delete it.
        '.write': when(right('EditAllPortals'), both('newData.exists()', edits('$screen')), staff),
        '.validate': isWhole('imgName'),
        txtName: {'.validate': isText(short)},
        $field: values(1),
      },
    },
    content: {
      $screen: {
        '.write': when(right('EditAllPortals'), edits('$screen'), staff),
        activityFeed: {'.validate': isOwnFeed},
      },
    },
    admins: {
      $screen: {
        editors: {
          '.write': may('ManageUsers'),
          $uid: {'.validate': both(isTrue, isHere)},
        },
      },
    },
  },
  dynamicForms: {
    '.read': members,
    $form: {
      $source: {
        $option: {
          // Members add themselves at the end while there is room, or take themselves out, and change nothing else.
          users: {
            '.write': both(
              members,
              'data.parent().exists()',
              either(
                both(either('!data.exists()', namesNobody), `newData.val() === '[' + ${ownID} + ']'`),
                both(
                  `!${namesNobody}`,
                  `!data.val().contains(${ownID})`,
                  `newData.val() === data.val().replace(']', ',' + ${ownID} + ']')`,
                  hasRoom,
                ),
                both(
                  'newData.val().length < data.val().length',
                  'newData.val().matches(/^\\[("[^",]*"(, *"[^",]*")*)?\\]$/)',
                  `${othersIn('newData')} === ${othersIn('data')}`,
                ),
              ),
            ),
          },
        },
      },
    },
  },
  $older: {'.read': members},
}

const ownOrManaged = when(self, right('ManageUsers'), staff)
const profile = (rules: Rules): Rules => ({'.write': ownOrManaged, ...rules})
const shortText = profile({'.validate': isText(short)})
/** Other members know this too, from its copy on a card. */
const onCard = {'.read': members}
/** Whom admins may look up, but for the inbox. */
const managers = may('ManageUsers', 'Commerce')

/**
 * What only admins may know about a member. It stands beside the member's record, in `memberRecords`, and goes when they
 * leave. What an invitation says of it gets there as its person joins.
 */
export const forAdmins = {
  internalAdminNote: {'.validate': isText(long)},
} satisfies {[Field in keyof Member]?: {'.validate': string}}

/** What an admin fills in for somebody becomes a member's record, and is read with these before. */
const invited: Rules = {
  '.validate': isMap,
  ...Object.fromEntries(
    ['email', 'firstName', 'lastName', 'type', 'phoneNumber'].map(field => [field, {'.validate': isText(short)}]),
  ),
  ...forAdmins,
  $field: values(6),
}

const users: Rules = {
  $uid: {
    '.read': self,
    '.write': both('!newData.exists()', may('ManageUsers')),
    // The phone of somebody who was removed may still be open, and writes on. Staff are written to without joining.
    '.validate': either("newData.hasChild('email')", isOneOfStaff('$uid')),
    email: profile({
      // Only who it is joins, whoever else may change it later: members get each other's messages.
      '.validate': both(
        isText(short),
        either(
          isKept,
          both('data.exists()', right('ManageUsers')),
          staff,
          both(self, isCallers('newData'), either('data.exists()', mayJoin)),
        ),
      ),
    }),
    firstName: {...onCard, ...shortText},
    lastName: {...onCard, ...shortText},
    groups: {...onCard, ...profile(values(6))},
    type: profile({
      ...onCard,
      '.validate': both(isText(short), either(isKept, right('ManageUsers'), staff, mayBe('newData.val()'))),
    }),
    phoneNumber: shortText,
    ...Object.fromEntries(Object.keys(forAdmins).map(field => [field, {'.validate': false}])),
    // Whoever manages members writes to nobody in somebody else's name.
    notifications: {
      '.write': when(self, staff),
      '.validate': isMap,
      all: {
        '.indexOn': 'chat',
        '.validate': isMap,
        $entry: {'.validate': isMap, unopened: {'.validate': isTrue}, $field: {'.validate': isText(long)}},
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

/** A time in milliseconds, with room for what was written without a connection. */
const isAboutNow = (time: string) =>
  both(`${time}.matches(/^[0-9]{13}$/)`, `${time} > '' + (now - ${day})`, `${time} < '' + (now + ${day})`)

/** Everybody in a chat looks up what its record names: no text that can't name anything may stand there. */
const isKey = both(isText(short), 'newData.val().matches(/^[A-Za-z0-9_-]+$/)', "newData.val() !== '__proto__'")

/** The id of a chat between two holds both of theirs: nobody else can sit in it, or learn whether there is one. */
const mayBeFor = (uid: string) => either('$chat.length === 20', `$chat.contains(${uid})`)

/** A chat between two begins with both in it: else one of them could shut the other out. */
const hasBoth = either(
  '$chat.length === 20',
  "newData.child('members/' + $chat.replace(auth.uid, '').replace('-', '')).exists()",
)

const chats: Rules = {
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
        message: {'.validate': isText(long)},
        timestamp: {'.validate': isText(short)},
        $field: {'.validate': false},
      },
    },
    notification: {'.write': inChat, '.validate': isKey},
    userNotificationKey: {'.write': inChat, '.validate': isKey},
    $field: {'.validate': false},
  },
}

const isPayer = "data.child('billingUserID').val() === auth.uid"
const feedScreen = "root.child('feedScreens/' + $app + '/' + $feed).val()"
const listing = `root.child(${app} + '/content/allPortals/metadata/' + ${feedScreen})`
const forTypes = `${listing}.child('allowedAccountTypes')`
const myType = `${me}.child('type')`
/** A closed chat stays closed when its screen is deleted. */
const isOpenFeed = both(`${listing}.exists()`, `${listing}.child('restrictedToFeedSubscribers').val() !== true`)
const managesFeed = either(right('ManageUsers'), edits(feedScreen), right('EditAllPortals'), staff)
/** Who is in a closed chat or feed stands in the list of its subscribers. Others neither read there nor leave a mark. */
const inFeed = both(
  members,
  either(
    `${feedScreen} === null`,
    isOpenFeed,
    `root.child(${app} + '/activityFeeds/' + $feed + '/subscribers/' + auth.uid).val() === true`,
    managesFeed,
  ),
)
const ownMark = {$uid: {'.write': both(inFeed, self, 'data.parent().parent().exists()'), '.validate': isTrue}}
/** Into a closed chat or feed only its admins bring somebody, and only its account types follow one that is for some. */
const mayFollow = either(
  `${feedScreen} === null`,
  both(
    isOpenFeed,
    either(
      `${config}.child('granularSecurityEnabled').val() !== true`,
      `!${forTypes}.exists()`,
      `${forTypes}.child('ThisScreenIsHiddenFromAllAccountTypes').val() === true`,
      // Whoever has no account type, in an app that has some, has dropped it or never said one.
      `!root.child(${app} + '/userAccountConfig/accountTypes').exists()`,
      both(`${myType}.isString()`, `${forTypes}.child(${myType}.val()).val() === true`),
    ),
  ),
)

/** The server compares it with what people type. */
const passcode = {'.validate': isText(short)}

export const accessRules: Rules = {
  rules: {
    appsMetadata: {
      '.read': true,
      $app: {
        // Everybody's directory draws these: one odd value would break it for all.
        name: {'.write': may('GlobalConfig'), '.validate': isText(short)},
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
        isSignedOut: {'.validate': isTrue},
        $field: {'.validate': isText(short)},
      },
    },
    // Nothing is stored here. What was decided comes with its time, and in time, or not at all.
    decidedAt: {$time: {'.write': both('!newData.exists()', `$time > '' + (now - ${2 * minute})`)}},
    users: {$uid: {'.read': self, commerce: {'.write': false}, $field: {'.write': self, ...values(2)}}},
    scheduledEvents: {$app: {'.read': may('PushNotifications', 'ManageUsers')}},
    // Copies of the records below `users`, each with what its readers may know.
    memberCards: {$app: {'.read': members}},
    memberRecords: {
      $app: {
        '.read': managers,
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
              title: {'.validate': isText(short)},
              icon: {'.validate': isText(long)},
              defaultPortals: {'.write': arrange},
            },
          },
          // Whoever signs up answers all of these.
          fields: {
            '.write': may('GlobalConfig', 'TextAndCall'),
            '.validate': isMap,
            $field: {'.validate': isMap, title: {'.validate': isText(short)}, $setting: values(0)},
          },
        },
        userGroups: {
          '.read': members,
          '.write': may('EditUserGroups'),
          '.validate': isMap,
          all: {$group: {'.validate': isMap, name: {'.validate': isText(short)}}},
        },
        users,
        userInvitations: {
          '.read': may('ManageUsers'),
          // An admin's list may be old: what they change of a used or revoked invitation must not bring back a part of it.
          users: {$key: {'.write': both(may('ManageUsers'), either('data.exists()', '!newData.exists()')), ...invited}},
        },
        security: {
          '.read': may('Publish'),
          lockedPasscode: {'.write': may('Publish'), ...passcode},
          accountTypes: {
            '.read': may('EditAccountTypes'),
            '.write': may('EditAccountTypes'),
            $type: {lockedPasscode: passcode, $field: {'.validate': false}},
          },
        },
        notifications: {'.read': may('PushNotifications'), all: {$id: {'.read': members}}},
        chats,
        activityFeeds: {
          $feed: {
            '.read': inFeed,
            posts: {$post: {likes: ownMark, rsvps: ownMark, comments: {$comment: {likes: ownMark}}}},
            subscribers: {
              $uid: {
                '.read': both(members, self),
                '.write': either(
                  both(members, self, either('!newData.exists()', isKept, mayFollow)),
                  may('ManageUsers', 'EditAllPortals'),
                  both('auth != null', `${feedScreen} != null`, edits(feedScreen)),
                ),
                '.validate': both(isTrue, isHere),
              },
            },
          },
        },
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
            billingUserID: {'.validate': isText(short)},
            $field: {'.validate': false},
          },
        },
      },
    },
  },
}
