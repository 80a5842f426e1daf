import type {GlobalConfig, Member, Portal, PortalMetadata} from '#/core/records'
import {fetchAccountTypeDetails, setAllDefaultPortals} from './accountTypes'
import {arrange} from './arrange'
import {baseDbRoute, inApp, ofMember} from './paths'
import {getAllPortalMetadata} from './portals'
import {asList, merge, read, replace} from './records'
import {getUserID} from './signIn'

/** The named screens in their order, without those that were deleted since. */
const existingPortals = (navNames: string[], metadata: Record<string, PortalMetadata> | null): Portal[] =>
  asList(navNames).flatMap(navName => (metadata?.[navName] ? [{...metadata[navName], navName}] : []))

/** The screens that new members of this type start with. */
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

/** Gives a member the screens that others start with too. Nobody arranged them, so nobody else's home screen follows. */
export async function giveUserPortals(portals: Named[], uid = getUserID(), app = baseDbRoute()) {
  if (uid) await replace(`${app}/users/${uid}/portals`, namesOf(portals))
}

/** Where the app follows this member by now, their home screen becomes everybody's default. */
async function followMember(uid: string, navNames: string[], app: string) {
  const following = await read<GlobalConfig['defaultPortalsConfig']>(`${app}/content/globalConfig/defaultPortalsConfig`)
  const isFollowed = following?.trackOneHomeScreenForAllDefaults === true && following.userToTrack === uid
  // New members are never left without screens.
  if (isFollowed && navNames.length > 0) await setAllDefaultPortals(navNames, app)
}

/** Gives a member these screens, as if they had arranged them. */
export async function setUserPortals(portals: Named[], uid = getUserID(), app = baseDbRoute()) {
  if (uid) await Promise.all([giveUserPortals(portals, uid, app), followMember(uid, namesOf(portals), app)])
}

/** Saves what the signed-in member made of the home screen that they saw. */
export async function arrangeUserPortals(shown: Named[], made: Named[]) {
  const [app, uid] = [baseDbRoute(), getUserID()]
  if (uid) await followMember(uid, await arrange(`${app}/users/${uid}/portals`, namesOf(shown), namesOf(made)), app)
}

/** A home order as older programs kept it: JSON text, from which nothing may follow when it is broken. */
export function readHomeOrder(text?: string | [] | null): Named[] {
  try {
    const order: unknown = JSON.parse(String(text))
    return Array.isArray(order) ? order.filter(portal => typeof portal?.navName === 'string') : []
  } catch {
    return []
  }
}

/** The signed-in member's own home screen. */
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
  // Not saved now is saved at the next visit.
  if (portals.length > 0) setUserPortals(portals, uid, app).catch(() => {})
  return portals
}

/** Everybody starts with what the signed-in member has at home by now, also with what a colleague has just put there. */
export async function setOwnHomeAsDefault() {
  const app = baseDbRoute()
  const home = await getUserPortals()
  if (home.length > 0) await setAllDefaultPortals(namesOf(home), app)
}

/** The order as older programs kept it: JSON text. */
export const listenUserHomeOrder = async (show: (order: string | []) => void) =>
  show((await read<string>(ofMember('homeOrder'))) ?? [])

export const fetchUserHomeScreenSettings = () => read<Member['homeScreenSettings']>(ofMember('homeScreenSettings'))

/** From now on a member's own arrangement counts, as it stands. */
export const userCustomizedHomeScreen = (uid?: string) =>
  merge(ofMember('', uid), {
    'tasks/done/customizeHomeScreen': true,
    'homeScreenSettings/useDefaultPortalsForHomeScreen': false,
  })

export const useDefaultPortalsForHomeScreen = () =>
  merge(ofMember('homeScreenSettings'), {useDefaultPortalsForHomeScreen: true})
