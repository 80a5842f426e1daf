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
  target: string
  /** The link to this app, if it is already loaded. */
  appLink?: string
  /** The keys of the open screens that ask before they close, since they hold unsaved input. */
  unsavedRoutes?: object
}
type Action = (item: ButtonBlock, context: ButtonContext) => unknown

const explain = (why?: string) => Util.alert('Oops! 😕', why)

const openPage: Action = ({title, openExternally}, {target, fill, navigation}) => {
  const url = completeURL(target)
  // App store reviewers use the demo account. For them, web pages open outside the app.
  if (openExternally || Firebase.getUserID() === Glob.get('demoAccountUserID')) return Util.openURL(url)
  navigation.push('webNav', {title: fill(title), url})
}

const openScreen: Action = async (_, {target, navigation, onUpdatePortal}) => {
  Database.prefetchPortal(target)
  const metadata = await Database.getPortalMetadata(target)
  if (metadata) return openPortal(navigation, {...metadata, navName: target}, {onUpdatePortal})
  explain("This button isn't linked to anything. The screen it used to be linked to might have been deleted.")
}

const openChat: Action = ({title}, {target, fill, navigation}) =>
  navigation.push('notificationDetails', {chatRecipient: {firstName: fill(title), lastName: '', uid: target}})

const switchApp: Action = async ({type}, {target, navigation, user, unsavedRoutes = {}}) => {
  const app = (await Database.vantiloFetchAllAppsMetadata())?.[target]
  if (!app) return explain(buttonTargets[type]?.missing)
  const params = {
    navigatedFromProfile: true,
    navigateToApp: {...app, key: target},
    fullName: user ? fullName(user) : undefined,
  }
  if (Object.keys(unsavedRoutes).length === 0) return navigation.push('vantiloJoin', params)
  // Entering another app closes all screens. Closing those with unsaved input here lets them ask for confirmation before
  // anything has been switched.
  const state = navigation.getState()
  const saved = state.routes.filter(({key}) => !(key in unsavedRoutes))
  const routes = [...saved, {name: 'vantiloJoin', params}]
  navigation.dispatch(CommonActions.reset({...state, index: saved.length, routes}))
}

// Browsers allow sharing and copying only during a tap, so the link should be loaded before.
const shareApp: Action = async (_, {appLink}) => {
  if (await share(appLink ?? (await Database.fetchShareLink()))) Analytics.logEvent('action_shareAppButton_shared')
}

/** The other types are carried out by the shared `Button`. */
const follow: {[Type in ButtonBlock['type']]?: Action} = {
  button_web: openPage,
  button_pdf: openPage,
  button_nav: openScreen,
  button_chat: openChat,
  button_app_switcher: switchApp,
  button_share_app: shareApp,
}

/** Opens a button's target, or explains that it has none. Other errors are ignored. */
export async function followButton(item: ButtonBlock, context: Omit<ButtonContext, 'target'>) {
  const needed = buttonTargets[item.type]
  const target = needed ? context.fill(item[needed.field]).trim() : ''
  if (needed && !target) return explain(needed.missing)
  try {
    await follow[item.type]?.(item, {...context, target})
  } catch (error) {
    if (item.type === 'button_share_app') console.log('Error sharing app:', error)
  }
}
