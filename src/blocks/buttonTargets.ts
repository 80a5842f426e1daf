/*
 * Carries out the tap on a custom screen's button: it opens a web page, another screen, a chat or
 * another app, or shares this app. `followButton` looks up a handler in `follow` by the target's
 * type and awaits it. Each handler except the one for sharing turns its own field into plain text
 * with `filled`, and alerts through `explain` if that leaves nothing to open.
 */
import type {Navigation} from '#/core/routes'
import {plainText, textParser} from '#/core/textParser'
import {share} from '#/device/share'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {openPortal} from '#/ui/openPortal'

/** Where the button of a custom screen leads, by its type. */
export type ButtonTarget = {
  type: string
  title?: string
  url?: string
  openExternally?: boolean
  portal?: string
  recipient?: string
  appID?: string
}

type Follow = (target: ButtonTarget, navigation: Navigation) => unknown

const filled = (text?: string) => plainText(textParser(text))
const explain = (why: string) => Util.alert('Oops! 😕', why)

/**
 * Takes the alert text first and returns the handler, so web and PDF buttons differ only in what
 * they say when their link is empty.
 */
const openPage =
  (missing: string): Follow =>
  ({url, title, openExternally}, navigation) => {
    // Trimmed before the check, so a link that consists of spaces counts as missing.
    const link = filled(url).trim()
    if (!link) return explain(missing)
    const address = Util.webAddress(link)
    // Reviewers of the app stores see pages outside the app.
    if (openExternally || Firebase.getUserID() === Glob.get('demoAccountUserID')) return Util.openURL(address)
    navigation.push('webNav', {title: filled(title), url: address})
  }

const openScreen: Follow = async ({portal}, navigation) => {
  const navName = filled(portal)
  if (!navName) return explain("This button isn't linked to anything.")
  const metadata = await Database.getPortalMetadata(navName)
  if (metadata) return openPortal(navigation, {...metadata, navName})
  explain("This button isn't linked to anything. The screen it used to be linked to might have been deleted.")
}

const openChat: Follow = ({recipient, title}, navigation) => {
  const uid = filled(recipient)
  if (!uid) return explain("This chat button isn't linked to anyone.")
  navigation.push('notificationDetails', {chatRecipient: {firstName: filled(title), lastName: '', uid}})
}

const switchApp: Follow = async ({appID}, navigation) => {
  const key = filled(appID)
  // An empty key skips the fetch and stays falsy, so it ends in the same alert as an ID that the
  // fetched list lacks.
  const app = key && (await Database.vantiloFetchAllAppsMetadata())?.[key]
  if (!app) return explain("This button isn't linked to another app.")
  navigation.push('vantiloJoin', {navigatedFromProfile: true, navigateToApp: {...app, key}})
}

const shareApp: Follow = async () => {
  const {webLink} = await Database.fetchPrimaryMetaApp()
  if (await share(`${webLink}&openAppStore=true`)) Analytics.logEvent('action_shareAppButton_shared')
}

const follow: Record<string, Follow | undefined> = {
  button_web: openPage("This button isn't linked to a website."),
  button_pdf: openPage("This button isn't linked to a PDF document."),
  button_nav: openScreen,
  button_chat: openChat,
  button_app_switcher: switchApp,
  button_share_app: shareApp,
}

/** Goes there; what can't be reached is left alone. */
export async function followButton(target: ButtonTarget, navigation: Navigation) {
  // The `await` is needed to catch rejections of the async handlers too. A type without an entry
  // in `follow` does nothing, because of the optional call.
  try {
    await follow[target.type]?.(target, navigation)
  } catch {}
}
