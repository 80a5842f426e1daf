import {CommonActions} from '@react-navigation/native'
import type {ButtonBlock} from '#/core/blocks'
import {fullName} from '#/core/names'
import {share} from '#/device/share'
import {unfinishedWorks} from '#/device/unfinished'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {openPortal} from '#/ui/openPortal'
import type {useSurroundings} from '../surroundings'
import {buttonTargets} from './buttonTargets'

type Way = ReturnType<typeof useSurroundings> & {
  /** The value of the button's target field, with its placeholders filled. */
  target: string
  /** The link to this app, if it was fetched already. */
  appLink?: string
}
type Follow = (item: ButtonBlock, way: Way) => unknown

const explain = (why?: string) => Util.alert('Oops! 😕', why)

const openPage: Follow = ({title, openExternally}, {target, fill, navigation}) => {
  const url = Util.webAddress(target)
  // Reviewers of the app stores see pages outside the app.
  if (openExternally || Firebase.getUserID() === Glob.get('demoAccountUserID')) return Util.openURL(url)
  navigation.push('webNav', {title: fill(title), url})
}

const openScreen: Follow = async (_, {target, navigation, onUpdatePortal}) => {
  Database.readPortalAhead(target)
  const metadata = await Database.getPortalMetadata(target)
  if (metadata) return openPortal(navigation, {...metadata, navName: target}, {onUpdatePortal})
  explain("This button isn't linked to anything. The screen it used to be linked to might have been deleted.")
}

const openChat: Follow = ({title}, {target, fill, navigation}) =>
  navigation.push('notificationDetails', {chatRecipient: {firstName: fill(title), lastName: '', uid: target}})

const switchApp: Follow = async ({type}, {target, navigation, user}) => {
  const app = (await Database.vantiloFetchAllAppsMetadata())?.[target]
  if (!app) return explain(buttonTargets[type]?.missing)
  const params = {
    navigatedFromProfile: true,
    navigateToApp: {...app, key: target},
    fullName: user ? fullName(user) : undefined,
  }
  if (unfinishedWorks().length === 0) return navigation.push('vantiloJoin', params)
  // Entering an app closes all screens. Those with typed text ask now, while nothing has been switched yet.
  const state = navigation.getState()
  const routes = [...state.routes.slice(0, 1), {name: 'vantiloJoin', params}]
  navigation.dispatch(CommonActions.reset({...state, index: 1, routes}))
}

// Browsers share and copy only during the tap itself, so the link should have been fetched before.
const shareApp: Follow = async (_, {appLink}) => {
  if (await share(appLink ?? (await Database.fetchShareLink()))) Analytics.logEvent('action_shareAppButton_shared')
}

/** The other kinds are carried out by the shared button itself. */
const follow: {[Type in ButtonBlock['type']]?: Follow} = {
  button_web: openPage,
  button_pdf: openPage,
  button_nav: openScreen,
  button_chat: openChat,
  button_app_switcher: switchApp,
  button_share_app: shareApp,
}

/** Goes where a button leads, or says that it leads nowhere. Failures on the way are ignored. */
export async function followButton(item: ButtonBlock, surroundings: Omit<Way, 'target'>) {
  const needed = buttonTargets[item.type]
  const target = needed ? surroundings.fill(item[needed.field]).trim() : ''
  if (needed && !target) return explain(needed.missing)
  try {
    await follow[item.type]?.(item, {...surroundings, target})
  } catch (error) {
    if (item.type === 'button_share_app') console.log('Error sharing app:', error)
  }
}
