import type {GlobalConfig, Member, Portal, PortalMetadata} from '#/core/records'
import {fetchAccountTypeDetails, setAllDefaultPortals} from './accountTypes'
import {storeArrangement} from './arrange'
import {baseDbRoute, inApp, ofMember} from './paths'
import {getAllPortalMetadata} from './portals'
import {asList, merge, read, replace} from './records'
import {getUserID} from './signIn'

/** The screens with these `navNames`, in the same order, without deleted ones. */
const existingPortals = (navNames: string[], metadata: Record<string, PortalMetadata> | null): Portal[] =>
  asList(navNames).flatMap(navName => (metadata?.[navName] ? [{...metadata[navName], navName}] : []))

/** The screens that new members of this account type start with. Also passes them to `show`. */
export async function getDefaultPortalMetadata(
  accountTypeKey: string,
  show: (portals: Portal[]) => void = () => {},
): Promise<Portal[]> {
  const [metadata, type, olderList] = await Promise.all([
    getAllPortalMetadata(),
    fetchAccountTypeDetails(accountTypeKey),
    read<string[]>(inApp(`content/defaultPortals/${accountTypeKey}`)),
  ])
  // Screens without a type can't be opened.
  const portals = existingPortals(type?.defaultPortals ?? olderList ?? [], metadata).filter(
    ({portalType}) => portalType,
  )
  show(portals)
  return portals
}

type NamedPortal = Pick<Portal, 'navName'>
const namesOf = (portals: NamedPortal[]) => portals.map(({navName}) => navName)

/**
 * Gives a member the default screens. Unlike `setUserPortals`, this never changes the app's defaults, since the member
 * hasn't arranged the screens.
 */
export async function assignDefaultPortals(portals: NamedPortal[], uid = getUserID(), appPath = baseDbRoute()) {
  if (uid) await replace(`${appPath}/users/${uid}/portals`, namesOf(portals))
}

/** If the app uses this member's home screen as the default for everybody, updates the defaults. */
async function updateDefaultsFrom(uid: string, navNames: string[], appPath: string) {
  const config = await read<GlobalConfig['defaultPortalsConfig']>(
    `${appPath}/content/globalConfig/defaultPortalsConfig`,
  )
  const isFollowed = config?.trackOneHomeScreenForAllDefaults === true && config.userToTrack === uid
  // New members must never be left without screens.
  if (isFollowed && navNames.length > 0) await setAllDefaultPortals(navNames, appPath)
}

/** Gives a member these screens. Updates the app's defaults, too, if they follow this member's home screen. */
export async function setUserPortals(portals: NamedPortal[], uid = getUserID(), appPath = baseDbRoute()) {
  if (uid)
    await Promise.all([assignDefaultPortals(portals, uid, appPath), updateDefaultsFrom(uid, namesOf(portals), appPath)])
}

/** Stores how the signed-in member changed their home screen: from `base`, which they saw, to `mine`. */
export async function arrangeUserPortals(base: NamedPortal[], mine: NamedPortal[]) {
  const [appPath, uid] = [baseDbRoute(), getUserID()]
  if (!uid) return
  const navNames = await storeArrangement(`${appPath}/users/${uid}/portals`, namesOf(base), namesOf(mine))
  await updateDefaultsFrom(uid, navNames, appPath)
}

/** Parses the home order that older versions stored as JSON text. Invalid text counts as an empty order. */
export function readHomeOrder(text?: string | [] | null): NamedPortal[] {
  try {
    const order: unknown = JSON.parse(String(text))
    return Array.isArray(order) ? order.filter(portal => typeof portal?.navName === 'string') : []
  } catch {
    return []
  }
}

/** The screens on the signed-in member's home screen. */
export async function getUserPortals() {
  const [appPath, uid] = [baseDbRoute(), getUserID()]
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
  // Stores the older order in the current format. If this fails, the next visit does it.
  if (portals.length > 0) setUserPortals(portals, uid, appPath).catch(() => {})
  return portals
}

/**
 * Makes the signed-in member's home screen the default for all account types. Reads it from the database, since another
 * admin may just have added a screen to all home screens.
 */
export async function setOwnHomeAsDefault() {
  const appPath = baseDbRoute()
  const home = await getUserPortals()
  if (home.length > 0) await setAllDefaultPortals(namesOf(home), appPath)
}

/** Reads the order as older versions stored it: JSON text. Calls back once, despite the name. */
export const listenUserHomeOrder = async (show: (order: string | []) => void) =>
  show((await read<string>(ofMember('homeOrder'))) ?? [])

export const fetchUserHomeScreenSettings = () => read<Member['homeScreenSettings']>(ofMember('homeScreenSettings'))

/** Records that the member has arranged the home screen. From then on it no longer follows the defaults. */
export const userCustomizedHomeScreen = (uid?: string) =>
  merge(ofMember('', uid), {
    'tasks/done/customizeHomeScreen': true,
    'homeScreenSettings/useDefaultPortalsForHomeScreen': false,
  })

/** Makes the signed-in member's home screen follow the defaults again. This isn't a React hook, despite its name. */
export const useDefaultPortalsForHomeScreen = () =>
  merge(ofMember('homeScreenSettings'), {useDefaultPortalsForHomeScreen: true})
