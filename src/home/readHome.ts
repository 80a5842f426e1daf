import type {Portal} from '#/core/records'
import {signOut} from '#/people/signOut'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {defaultHome, visiblePortals} from './chooseHome'
import {readInThisApp} from './readInThisApp'

/**
 * Returns the member's record. Users without a record, or whose record was removed, are signed out and start again as
 * visitors.
 */
async function readMember() {
  const member = await readInThisApp(Database.fetchAllUserData)
  if (member?.email) return member
  await signOut()
  return new Promise<never>(() => {})
}

/** Reads the member and the screens on their home screen. */
export async function readHome() {
  const member = await readMember()
  const {type = ''} = member
  // The filters for screens use this account type.
  Rex.setUserType(type)

  const [closedFeeds, defaults, tasks, settings] = await readInThisApp(() =>
    Promise.all([
      Database.fetchHiddenFeeds(),
      type ? Database.getDefaultPortalMetadata(type) : [],
      // Read separately, because the member's record lacks changes that are still being stored.
      Database.fetchTasks(),
      Database.fetchUserHomeScreenSettings(),
    ]),
  )
  // Members with this privilege see all feeds. The list below is also saved, so hiding feeds here would remove them
  // from the home screen.
  const canSeeAllFeeds = 'EditAllPortals' in (member.privileges ?? {})
  const hiddenFeeds = canSeeAllFeeds ? [] : closedFeeds
  const defaultPortals = defaultHome({tasks, settings, defaults, hiddenFeeds})
  const portals = defaultPortals ?? visiblePortals(await readInThisApp(Database.getUserPortals), hiddenFeeds)
  return {member, portals, isDefault: defaultPortals !== null, hiddenFeeds, closedFeeds}
}

/** All screens of the app, in the order of their creation. */
export async function readAllPortals(): Promise<Portal[]> {
  const all = (await readInThisApp(Database.getAllPortalMetadata)) ?? {}
  return Object.entries(all).map(([navName, metadata]) => ({...metadata, navName}))
}
