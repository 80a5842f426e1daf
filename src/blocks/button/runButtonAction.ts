import {CommonActions} from '@react-navigation/native'
import type {ButtonBlock} from '#/core/blocks'
import {fullName} from '#/core/names'
import {completeURL} from '#/core/text'
import {share} from '#/device/share'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {openPortal} from '#/ui/openPortal'
import type {useBlockContext} from '../blockContext'
import {buttonTargets} from './buttonTargets'

type ButtonContext = ReturnType<typeof useBlockContext> & {
  /** The value of the button's target field, with its placeholders filled. */
  targetValue: string
  /** The link to this app, if it is already loaded. */
  appLink?: string
  /** The keys of the open screens that ask before they close, since they hold unsaved input. */
  unsavedRoutes?: object
}
type Action = (item: ButtonBlock, context: ButtonContext) => unknown

const showProblem = (message?: string) => Util.alert('Oops! 😕', message)

const openPage: Action = ({title, openExternally}, {targetValue, fillPlaceholders, navigation}) => {
  const url = completeURL(targetValue)
  // App store reviewers use the demo account. For them, web pages open outside the app.
  if (openExternally || Firebase.getUserID() === Glob.get('demoAccountUserID')) return Util.openURL(url)
  navigation.push('webNav', {title: fillPlaceholders(title), url})
}

const openScreen: Action = async (_, {targetValue, navigation, onUpdatePortal}) => {
  Database.prefetchPortal(targetValue)
  const metadata = await Database.getPortalMetadata(targetValue)
  // While this was loading, the user may have left, or a second tap may have opened the screen.
  if (!navigation.isFocused()) return
  if (metadata) return openPortal(navigation, {...metadata, navName: targetValue}, {onUpdatePortal})
  showProblem("This button isn't linked to anything. The screen it used to be linked to might have been deleted.")
}

const openChat: Action = ({title}, {targetValue, fillPlaceholders, navigation}) =>
  navigation.push('notificationDetails', {
    chatRecipient: {firstName: fillPlaceholders(title), lastName: '', uid: targetValue},
  })

const switchApp: Action = async ({type}, {targetValue, navigation, user, unsavedRoutes = {}}) => {
  // The screen editor asks about unsaved changes only after it was closed. The other app would be open by then, and
  // would get the screen.
  if (navigation.getState().routes.some(({name}) => name === 'editPortal')) {
    return showProblem('Please close the screen editor before you open another app.')
  }
  const app = (await Database.vantiloFetchAllAppsMetadata())?.[targetValue]
  if (!navigation.isFocused()) return
  if (!app) return showProblem(buttonTargets[type]?.missingText)
  const params = {
    // Despite its name, this means that the user comes from any screen of an app.
    navigatedFromProfile: true,
    navigateToApp: {...app, key: targetValue},
    fullName: user ? fullName(user) : undefined,
  }
  if (Object.keys(unsavedRoutes).length === 0) return navigation.push('vantiloJoin', params)
  // Entering another app closes all screens. Those with unsaved input are closed here already, so that they ask the
  // user before the app has been switched.
  const state = navigation.getState()
  const savedRoutes = state.routes.filter(({key}) => !(key in unsavedRoutes))
  const routes = [...savedRoutes, {name: 'vantiloJoin', params}]
  navigation.dispatch(CommonActions.reset({...state, index: savedRoutes.length, routes}))
}

const shareApp: Action = async (_, {appLink}) => {
  if (await share(appLink ?? (await Database.fetchShareLink()))) Analytics.logEvent('action_shareAppButton_shared')
}

/** What a tap does, by type. The shared `Button` handles the types that aren't listed. */
const actions: {[Type in ButtonBlock['type']]?: Action} = {
  button_web: openPage,
  button_pdf: openPage,
  button_nav: openScreen,
  button_chat: openChat,
  button_app_switcher: switchApp,
  button_share_app: shareApp,
}

/** Opens a button's target. If it has none, an alert says so. If the target can't be loaded, nothing happens. */
export async function runButtonAction(item: ButtonBlock, context: Omit<ButtonContext, 'targetValue'>) {
  const targetField = buttonTargets[item.type]
  const target = targetField ? context.fillPlaceholders(item[targetField.name]).trim() : ''
  if (targetField && !target) return showProblem(targetField.missingText)
  try {
    await actions[item.type]?.(item, {...context, targetValue: target})
  } catch (error) {
    if (item.type === 'button_share_app') console.log('Error sharing app:', error)
  }
}
