import type {Portal} from '#/core/records'
import {signOut} from '#/people/signOut'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {defaultHome, visiblePortals} from './chooseHome'
import {readInThisApp} from './readInThisApp'

/**
 * Returns the member's record. Only members have an e-mail address in it. Other users, such as removed members, are
 * signed out and start again as visitors. Signing out reloads the app, so the returned promise never settles then.
 */
async function readMember(appID: string) {
  const member = await readInThisApp(appID, Database.fetchAllUserData)
  if (member?.email) return member
  if (!(await signOut())) throw new Error('Signing out failed')
  return new Promise<never>(() => {})
}

/** Reads the member and the screens on their home screen. */
export async function readHome(appID: string) {
  const member = await readMember(appID)
  const {type = ''} = member
  // `visiblePortals` below uses this account type to filter screens.
  Rex.setUserType(type)

  const [closedFeeds, defaults, tasks, settings] = await readInThisApp(appID, () =>
    Promise.all([
      Database.fetchHiddenFeedNavNames(),
      type ? Database.getDefaultPortalMetadata(type) : [],
      // The member's record above also has the tasks and settings, but they may have changed since it was read.
      Database.fetchTasks(),
      Database.fetchUserHomeScreenSettings(),
    ]),
  )
  // `closedFeeds` are feeds for subscribers only, to which this member isn't subscribed. Admins who may edit all
  // screens see these feeds anyway. While such an admin views the app as a member, `useHome` hides the feeds. But
  // `portals` must contain them, because it is also saved as the admin's home screen.
  const canSeeAllFeeds = 'EditAllPortals' in (member.privileges ?? {})
  const hiddenFeeds = canSeeAllFeeds ? [] : closedFeeds
  const defaultPortals = defaultHome({tasks, settings, defaults, hiddenFeeds})
  const portals = defaultPortals ?? visiblePortals(await readInThisApp(appID, Database.getUserPortals), hiddenFeeds)
  return {member, portals, isDefault: defaultPortals !== null, hiddenFeeds, closedFeeds}
}

/** All screens of the app, in the order of their creation. */
export async function readAllPortals(appID: string): Promise<Portal[]> {
  const portals = (await readInThisApp(appID, Database.getAllPortalMetadata)) ?? {}
  return Object.entries(portals).map(([navName, metadata]) => ({...metadata, navName}))
}
