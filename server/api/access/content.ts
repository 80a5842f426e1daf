import {arrange, both, edits, either, may, members, owns, right, staff, when} from './callers.ts'
import {
  isFieldUnchanged,
  isHere,
  isLine,
  isMap,
  isTrue,
  isUnchanged,
  isWhole,
  line,
  type Rules,
  text,
  values,
} from './values.ts'

/**
 * A feed belongs to the first screen that shows it. Otherwise the editors of another screen could show it there, and so
 * get around its limits.
 */
const screenOfFeed = "root.child('feedScreens/' + $app + '/' + newData.val())"
const isOwnFeed = both(
  'newData.isString()',
  'newData.val().matches(/^[A-Za-z0-9_-]+$/)',
  either(isUnchanged, `!${screenOfFeed}.exists()`, `${screenOfFeed}.val() === $screen`, right('EditAllPortals'), staff),
)

/**
 * Features that only the platform's staff turn on or off. An app's admins can neither change nor remove these settings.
 */
const keepsSwitches = either(
  both(
    ...[
      'appIsUnclaimed',
      'commerceEnabled',
      'commerceBillingEnabled',
      'wrenfieldIntegrationEnabled',
      // Locked account types and limited privileges have an effect only with this setting.
      'granularSecurityEnabled',
    ].map(isFieldUnchanged),
  ),
  staff,
)
/**
 * The member whose home screen is used for everybody. Admins who manage members may remove this setting, since it has
 * to end when that member is removed.
 */
const followed = 'defaultPortalsConfig'
const keepsFollowed = either(
  both(...['trackOneHomeScreenForAllDefaults', 'userToTrack'].map(field => isFieldUnchanged(`${followed}/${field}`))),
  owns,
  right('EditDefaultPortals'),
  both(`!newData.child('${followed}').exists()`, right('ManageUsers')),
  staff,
)
/** An incomplete colour, such as "#24", would lead to white titles on a white bar. */
const isColor =
  'newData.val().matches(/^(#([0-9a-fA-F]{3}|[0-9a-fA-F]{6}|[0-9a-fA-F]{8})|[a-zA-Z]+|(rgb|hsl)a?[(].+[)])$/)'
const color = {'.validate': both(isLine, either(isUnchanged, isColor))}
const texts = {'.validate': isMap, $text: text}

/** The caller's id, as it is written in a list of ids in JSON text. */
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

// Every home screen uses these values, and a single one of the wrong type would leave it blank.
export const content: Rules = {
  globalConfig: {
    '.read': true,
    '.write': both('newData.exists()', may('GlobalConfig')),
    '.validate': both(isMap, keepsSwitches, keepsFollowed),
    names: {'.validate': isMap, $name: line},
    descriptionLong: text,
    termsOfServiceLink: text,
    advancedAnalyticsLink: text,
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
    textItem: {'.validate': isMap, text, $field: values(1)},
    buttonItem: {'.validate': isMap, title: line, $field: values(2)},
    text,
    $field: values(0),
  },
  allPortals: {
    '.read': members,
    metadata: {
      $screen: {
        // The editors of a single screen can't delete it.
        '.write': when(right('EditAllPortals'), both('newData.exists()', edits('$screen')), staff),
        '.validate': isWhole('imgName'),
        txtName: line,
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
          // A sign-up list. Members may add themselves at the end while there are free places, or remove themselves.
          // They can't change anything else.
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
