import {arrange, both, edits, either, may, members, owns, right, staff, when} from './callers.ts'
import {isHere, isKept, isLine, isMap, isTrue, isWhole, keeps, line, type Rules, text, values} from './values.ts'

/** A feed belongs to its first screen. By showing it on theirs, the editors of another one would get around its limits. */
const screenOfFeed = "root.child('feedScreens/' + $app + '/' + newData.val())"
const isOwnFeed = both(
  'newData.isString()',
  'newData.val().matches(/^[A-Za-z0-9_-]+$/)',
  either(isKept, `!${screenOfFeed}.exists()`, `${screenOfFeed}.val() === $screen`, right('EditAllPortals'), staff),
)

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
const color = {'.validate': both(isLine, either(isKept, isColor))}
const texts = {'.validate': isMap, $text: text}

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
        // Whoever looks after one screen doesn't delete it.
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
