import type {GlobalConfig, Member, Portal, PortalMetadata} from '#/core/records'
import {fetchAccountTypeDetails, setAllDefaultPortals} from './accountTypes'
import {arrange} from './arrange'
import {baseDbRoute, inApp, ofMember} from './paths'
import {getAllPortalMetadata} from './portals'
import {asList, merge, read, replace} from './records'
import {getUserID} from './signIn'

/** The named screens in order, without deleted ones. */
const existingPortals = (navNames: string[], metadata: Record<string, PortalMetadata> | null): Portal[] =>
  asList(navNames).flatMap(navName => (metadata?.[navName] ? [{...metadata[navName], navName}] : []))

/** The screens that new members of this account type start with. */
export async function getDefaultPortalMetadata(
  accountTypeKey: string,
  show: (portals: Portal[]) => void = () => {},
): Promise<Portal[]> {
  const [metadata, type, olderList] = await Promise.all([
    getAllPortalMetadata(),
    fetchAccountTypeDetails(accountTypeKey),
    read<string[]>(inApp(`content/defaultPortals/${accountTypeKey}`)),
  ])
  const portals = existingPortals(type?.defaultPortals ?? olderList ?? [], metadata).filter(
    ({portalType}) => portalType,
  )
  show(portals)
  return portals
}

type Named = Pick<Portal, 'navName'>
const namesOf = (portals: Named[]) => portals.map(({navName}) => navName)

/** Gives a member the default screens. The member hasn't arranged them, so the app's defaults don't follow. */
export async function giveUserPortals(portals: Named[], uid = getUserID(), app = baseDbRoute()) {
  if (uid) await replace(`${app}/users/${uid}/portals`, namesOf(portals))
}

/** If the app uses this member's home screen as the default for everybody, updates the defaults. */
async function followMember(uid: string, navNames: string[], app: string) {
  const following = await read<GlobalConfig['defaultPortalsConfig']>(`${app}/content/globalConfig/defaultPortalsConfig`)
  const isFollowed = following?.trackOneHomeScreenForAllDefaults === true && following.userToTrack === uid
  // New members must never be left without screens.
  if (isFollowed && navNames.length > 0) await setAllDefaultPortals(navNames, app)
}

/** Gives a member these screens, as if they had arranged them. */
export async function setUserPortals(portals: Named[], uid = getUserID(), app = baseDbRoute()) {
  if (uid) await Promise.all([giveUserPortals(portals, uid, app), followMember(uid, namesOf(portals), app)])
}

/** Stores how the signed-in member changed the home screen that they saw. */
export async function arrangeUserPortals(shown: Named[], made: Named[]) {
  const [app, uid] = [baseDbRoute(), getUserID()]
  if (uid) await followMember(uid, await arrange(`${app}/users/${uid}/portals`, namesOf(shown), namesOf(made)), app)
}

/** Parses the home order that older versions stored as JSON text. Invalid text counts as an empty order. */
export function readHomeOrder(text?: string | [] | null): Named[] {
  try {
    const order: unknown = JSON.parse(String(text))
    return Array.isArray(order) ? order.filter(portal => typeof portal?.navName === 'string') : []
  } catch {
    return []
  }
}

/** The screens on the signed-in member's home screen. */
export async function getUserPortals() {
  const [app, uid] = [baseDbRoute(), getUserID()]
  const [navNames, olderOrder, metadata] = await Promise.all([
    read<string[]>(ofMember('portals')),
    read<string>(ofMember('homeOrder')),
    getAllPortalMetadata(),
  ])
  if (navNames) return existingPortals(navNames, metadata)

  const portals = existingPortals(
    readHomeOrder(olderOrder).map(({navName}) => navName),
    metadata,
  )
  // If this fails, the next visit stores them.
  if (portals.length > 0) setUserPortals(portals, uid, app).catch(() => {})
  return portals
}

/**
 * Makes the signed-in member's current home screen everybody's default, including screens that a colleague has just
 * added to it.
 */
export async function setOwnHomeAsDefault() {
  const app = baseDbRoute()
  const home = await getUserPortals()
  if (home.length > 0) await setAllDefaultPortals(namesOf(home), app)
}

/** The order as older versions stored it: JSON text. */
export const listenUserHomeOrder = async (show: (order: string | []) => void) =>
  show((await read<string>(ofMember('homeOrder'))) ?? [])

export const fetchUserHomeScreenSettings = () => read<Member['homeScreenSettings']>(ofMember('homeScreenSettings'))

/** From now on the member's home screen no longer follows the defaults. */
export const userCustomizedHomeScreen = (uid?: string) =>
  merge(ofMember('', uid), {
    'tasks/done/customizeHomeScreen': true,
    'homeScreenSettings/useDefaultPortalsForHomeScreen': false,
  })

export const useDefaultPortalsForHomeScreen = () =>
  merge(ofMember('homeScreenSettings'), {useDefaultPortalsForHomeScreen: true})
