import {
  adminsWith,
  allOf,
  anyOf,
  hasPrivilege,
  isEditorOf,
  isOwner,
  isStaff,
  mayArrangeHomeScreens,
  members,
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
  nestedValues,
  type Rules,
  shortText,
  text,
} from './values.ts'

const screenOfFeed = "root.child('feedScreens/' + $app + '/' + newData.val())"
/**
 * Whether a screen may show this feed. A feed belongs to the first screen that shows it. Otherwise the editors of
 * another screen could show it there, and so get around its limits.
 */
const isOwnFeed = allOf(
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

/**
 * Whether a write leaves the settings alone that only the platform's staff may change. An app's admins can neither
 * change nor remove them.
 */
const keepsStaffSettings = anyOf(
  allOf(
    ...[
      'appIsUnclaimed',
      'commerceEnabled',
      'commerceBillingEnabled',
      'wrenfieldIntegrationEnabled',
      // Locked account types and limited privileges have an effect only with this setting.
      'granularSecurityEnabled',
    ].map(isFieldUnchanged),
  ),
  isStaff,
)
/** Names the member whose home screen everybody else's follows. */
const trackingSettings = 'defaultPortalsConfig'
/**
 * Whether a write leaves these settings alone, or the caller may change them. Admins who manage members may only remove
 * them, since they have to end when that member is removed.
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
 * Whether there is a place for everybody on the new list. The rule language can't parse JSON, so this counts commas: a
 * list has one less than people. 0 means unlimited.
 */
const hasFreePlace = anyOf(
  `!${maxUsers}.isNumber()`,
  `${maxUsers}.val() === 0`,
  `newData.val().length - newData.val().replace(',', '').length < ${maxUsers}.val()`,
)

// Every home screen uses most of these values. One of the wrong type would leave it empty.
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
      $setting: nestedValues(0),
    },
    $setting: nestedValues(1),
  },
  appStoreInfo: {'.read': true, '.write': signedInAs(isStaff)},
  aa_version: {'.read': true},
  defaultPortals: {'.read': true, '.write': mayArrangeHomeScreens, '.validate': isMap},
  bannerMessage: {
    '.read': members,
    '.write': adminsWith('HomeScreenBanner'),
    '.validate': isMap,
    textItem: {'.validate': isMap, text, $field: nestedValues(1)},
    buttonItem: {'.validate': isMap, title: shortText, $field: nestedValues(2)},
    text,
    $field: nestedValues(0),
  },
  allPortals: {
    '.read': members,
    metadata: {
      $screen: {
        // The editors of a single screen can't delete it.
        '.write': signedInAs(hasPrivilege('EditAllPortals'), allOf('newData.exists()', isEditorOf('$screen')), isStaff),
        '.validate': hasFieldsIfNew('imgName'),
        txtName: shortText,
        $field: nestedValues(1),
      },
    },
    content: {
      $screen: {
        '.write': signedInAs(hasPrivilege('EditAllPortals'), isEditorOf('$screen'), isStaff),
        activityFeed: {'.validate': isOwnFeed},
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
  dynamicForms: {
    '.read': members,
    $form: {
      $source: {
        $option: {
          // A sign-up list. Members may
          // - add themselves as the first person;
          // - add themselves at the end, while there are free places;
          // - remove themselves.
          users: {
            '.write': allOf(
              members,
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
  // Content of older versions.
  $older: {'.read': members},
}
