import type {Portal} from '#/core/records'
import {signOut} from '#/people/signOut'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {defaultHome, visiblePortals} from './chooseHome'
import {readHere} from './readHere'

/** The record of whoever is here. Whoever has none, or none any more, begins anew as somebody who has yet to join. */
async function readMember() {
  const member = await readHere(Database.fetchAllUserData)
  if (member?.email) return member
  await signOut()
  return new Promise<never>(() => {})
}

/** The member, and the screens that are shown to them at home. */
export async function readHome() {
  const member = await readMember()
  const {type = ''} = member
  // Filters look for it there.
  Rex.setUserType(type)

  // The defaults that are shown are also saved: whoever may see all feeds must not lose one.
  const seesAllFeeds = 'EditAllPortals' in (member.privileges ?? {})
  const [hiddenFeeds, defaults, tasks, settings] = await readHere(() =>
    Promise.all([
      seesAllFeeds ? [] : Database.fetchHiddenFeeds(),
      type ? Database.getDefaultPortalMetadata(type) : [],
      // The record lacks what is still on its way, as when somebody has just arranged their screens for the first time.
      Database.fetchTasks(),
      Database.fetchUserHomeScreenSettings(),
    ]),
  )
  const chosen = defaultHome({tasks, settings, defaults, hiddenFeeds})
  const portals = chosen ?? visiblePortals(await readHere(Database.getUserPortals), hiddenFeeds)
  return {member, portals, isDefault: chosen !== null, hiddenFeeds}
}

/** All screens of the app, in the order in which they were made. */
export async function readAllPortals(): Promise<Portal[]> {
  const all = (await readHere(Database.getAllPortalMetadata)) ?? {}
  return Object.entries(all).map(([navName, metadata]) => ({...metadata, navName}))
}
