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
  // The filters for screens read the account type from there.
  Rex.setUserType(type)

  const [closedFeeds, defaults, tasks, settings] = await readHere(() =>
    Promise.all([
      Database.fetchHiddenFeeds(),
      type ? Database.getDefaultPortalMetadata(type) : [],
      // Read apart from the member's record, which lacks changes that are still being stored.
      Database.fetchTasks(),
      Database.fetchUserHomeScreenSettings(),
    ]),
  )
  // For members with this right they stay: the list below is also saved, and would lose them.
  const seesAllFeeds = 'EditAllPortals' in (member.privileges ?? {})
  const hiddenFeeds = seesAllFeeds ? [] : closedFeeds
  const chosen = defaultHome({tasks, settings, defaults, hiddenFeeds})
  const portals = chosen ?? visiblePortals(await readHere(Database.getUserPortals), hiddenFeeds)
  return {member, portals, isDefault: chosen !== null, hiddenFeeds, closedFeeds}
}

/** All screens of the app, in the order in which they were made. */
export async function readAllPortals(): Promise<Portal[]> {
  const all = (await readHere(Database.getAllPortalMetadata)) ?? {}
  return Object.entries(all).map(([navName, metadata]) => ({...metadata, navName}))
}
