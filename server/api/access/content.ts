import {
  adminsWith,
  allOf,
  anyOf,
  hasPrivilege,
  isEditorOf,
  isOwner,
  isStaff,
  mayArrangeDefaultHomeScreens,
  membersAndStaff,
  signedInAs,
} from './callers.ts'
import {
  belongsToMember,
  hasFieldsIfNew,
  isFieldUnchanged,
  isMap,
  isShortText,
  isTrue,
  isUnchanged,
  type Rules,
  shortText,
  text,
  valuesNestedUpTo,
} from './values.ts'

const screenOfFeed = "root.child('feedScreens/' + $app + '/' + newData.val())"
/**
 * Whether the caller may show this feed on the screen. A feed belongs to the first screen that shows it, whose settings
 * limit who may post. If editors of another screen could show the feed there, their settings could allow everybody to
 * post.
 */
const mayShowFeed = allOf(
  'newData.isString()',
  'newData.val().matches(/^[A-Za-z0-9_-]+$/)',
  anyOf(
    isUnchanged,
    `!${screenOfFeed}.exists()`,
    `${screenOfFeed}.val() === $screen`,
    hasPrivilege('EditAllPortals'),
    isStaff,
  ),
)

/** Refuses a write that changes or removes these settings, unless the caller is one of the platform's staff. */
const keepsStaffSettings = anyOf(
  allOf(
    ...[
      'appIsUnclaimed',
      'commerceEnabled',
      'commerceBillingEnabled',
      'wrenfieldIntegrationEnabled',
      // Enables locked account types, screens for certain account types, and limits on notification recipients.
      'granularSecurityEnabled',
    ].map(isFieldUnchanged),
  ),
  isStaff,
)
/** These settings can make the home screen of one member the default for all new members. */
const trackingSettings = 'defaultPortalsConfig'
/**
 * Refuses a write that changes these settings, unless the caller has the right to do so. Admins who manage members may
 * only remove the settings: this happens when they take the privilege `EditDefaultPortals` from the member whose home
 * screen is the default.
 */
const keepsTrackingSettings = anyOf(
  allOf(
    ...['trackOneHomeScreenForAllDefaults', 'userToTrack'].map(field =>
      isFieldUnchanged(`${trackingSettings}/${field}`),
    ),
  ),
  isOwner,
  hasPrivilege('EditDefaultPortals'),
  allOf(`!newData.child('${trackingSettings}').exists()`, hasPrivilege('ManageUsers')),
  isStaff,
)
/** Refuses incomplete colours such as "#24", which would lead to white titles on a white bar. */
const isColor =
  'newData.val().matches(/^(#([0-9a-fA-F]{3}|[0-9a-fA-F]{6}|[0-9a-fA-F]{8})|[a-zA-Z]+|(rgb|hsl)a?[(].+[)])$/)'
const color = {'.validate': allOf(isShortText, anyOf(isUnchanged, isColor))}
const textMap = {'.validate': isMap, $text: text}

/** Sign-up lists are stored as JSON text, such as `["uid1","uid2"]`. This is the caller's id as it is written there. */
const callerID = `'"' + auth.uid + '"'`
/** The list's text without the caller's id. */
const withoutCaller = (list: string) =>
  `${list}.val().replace(',' + ${callerID}, '').replace(${callerID} + ',', '').replace(${callerID}, '')`
const isEmptyList = 'data.val().matches(/^[\\[\\] ]*$/)'
const maxUsers = "data.parent().child('maxUsers')"
/**
 * Whether there are enough places for the people on the new list. The rule language can't parse JSON, so this counts
 * the commas: a list of three people has two. If `maxUsers` is 0, the number of places is unlimited.
 */
const hasFreePlace = anyOf(
  `!${maxUsers}.isNumber()`,
  `${maxUsers}.val() === 0`,
  `newData.val().length - newData.val().replace(',', '').length < ${maxUsers}.val()`,
)

// Every home screen uses most of these values. A value of the wrong type would leave the home screen empty.
export const content: Rules = {
  globalConfig: {
    '.read': true,
    '.write': allOf('newData.exists()', adminsWith('GlobalConfig')),
    '.validate': allOf(isMap, keepsStaffSettings, keepsTrackingSettings),
    names: {'.validate': isMap, $name: shortText},
    descriptionLong: text,
    termsOfServiceLink: text,
    advancedAnalyticsLink: text,
    welcomeScreenButton: textMap,
    appDesigner: textMap,
    colors: {'.validate': isMap, bannerMessage: {'.validate': isMap, $type: color}, $color: color},
    defaultPortalsConfig: {
      '.write': signedInAs(isOwner, hasPrivilege('EditDefaultPortals'), hasPrivilege('ManageUsers'), isStaff),
      '.validate': isMap,
      $setting: valuesNestedUpTo(0),
    },
    $setting: valuesNestedUpTo(1),
  },
  appStoreInfo: {'.read': true, '.write': signedInAs(isStaff)},
  // The versions of the program that are recommended and required.
  aa_version: {'.read': true},
  defaultPortals: {'.read': true, '.write': mayArrangeDefaultHomeScreens, '.validate': isMap},
  bannerMessage: {
    '.read': membersAndStaff,
    '.write': adminsWith('HomeScreenBanner'),
    '.validate': isMap,
    textItem: {'.validate': isMap, text, $field: valuesNestedUpTo(1)},
    buttonItem: {'.validate': isMap, title: shortText, $field: valuesNestedUpTo(2)},
    text,
    $field: valuesNestedUpTo(0),
  },
  allPortals: {
    '.read': membersAndStaff,
    metadata: {
      $screen: {
        // The editors of a single screen can't delete it.
        '.write': signedInAs(hasPrivilege('EditAllPortals'), allOf('newData.exists()', isEditorOf('$screen')), isStaff),
        '.validate': hasFieldsIfNew('imgName'),
        txtName: shortText,
        $field: valuesNestedUpTo(1),
      },
    },
    content: {
      $screen: {
        '.write': signedInAs(hasPrivilege('EditAllPortals'), isEditorOf('$screen'), isStaff),
        activityFeed: {'.validate': mayShowFeed},
      },
    },
    admins: {
      $screen: {
        editors: {
          '.write': adminsWith('ManageUsers'),
          $uid: {'.validate': allOf(isTrue, belongsToMember)},
        },
      },
    },
  },
  // Choices in built-in forms, such as appointments. `$source` is a list of choices, and `$option` one of them.
  dynamicForms: {
    '.read': membersAndStaff,
    $form: {
      $source: {
        $option: {
          // A sign-up list. Members may
          // - add themselves as the first person;
          // - add themselves at the end, while there are free places;
          // - remove themselves.
          users: {
            '.write': allOf(
              membersAndStaff,
              'data.parent().exists()',
              anyOf(
                allOf(anyOf('!data.exists()', isEmptyList), `newData.val() === '[' + ${callerID} + ']'`),
                allOf(
                  `!${isEmptyList}`,
                  `!data.val().contains(${callerID})`,
                  `newData.val() === data.val().replace(']', ',' + ${callerID} + ']')`,
                  hasFreePlace,
                ),
                allOf(
                  'newData.val().length < data.val().length',
                  'newData.val().matches(/^\\[("[^",]*"(, *"[^",]*")*)?\\]$/)',
                  `${withoutCaller('newData')} === ${withoutCaller('data')}`,
                ),
              ),
            ),
          },
        },
      },
    },
  },
  // In the older database layout, which some types of screens still use, each screen's content is stored directly here.
  $older: {'.read': membersAndStaff},
}
