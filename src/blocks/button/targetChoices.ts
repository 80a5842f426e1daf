import type {ButtonBlock} from '#/core/blocks'
import {compareStrings} from '#/core/text'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'

type Choice = {value: string; text: string}

const sortByText = (choices: Choice[]) => choices.sort((a, b) => compareStrings(a.text, b.text))

async function readScreens() {
  const screens = await Database.getAllPortalMetadata()
  return sortByText(Object.entries(screens ?? {}).map(([value, {txtName = ''}]) => ({value, text: txtName})))
}

async function readMembers() {
  const members = await Database.fetchAllUsers()
  return sortByText(
    (members ?? []).map(({uid, firstName = '', lastName = ''}) => ({value: uid, text: `${firstName} ${lastName}`})),
  )
}

/**
 * The public apps of the current edition, or all public apps if no edition is open. The platform's own build
 * (`appIsVantilo`) omits the apps that staff have hidden there.
 */
async function readApps() {
  const apps = await Database.vantiloFetchAllAppsMetadata()
  const edition = Rex.getMetaApp()?.apps
  const listedApps = Object.entries(apps ?? {}).filter(
    ([appID, app]) =>
      app.public && !(Glob.get('appIsVantilo') && app.hideInVantilo) && (!edition || Object.hasOwn(edition, appID)),
  )
  return sortByText(listedApps.map(([value, {name = ''}]) => ({value, text: name})))
}

/** For button types whose target is selected from a list: the heading of the list, and a function that loads it. */
export const targetChoices: {[Type in ButtonBlock['type']]?: {header: string; read: () => Promise<Choice[]>}} = {
  button_nav: {header: 'Navigate to...', read: readScreens},
  button_chat: {header: 'Chat with...', read: readMembers},
  button_app_switcher: {header: 'Switch to...', read: readApps},
}
