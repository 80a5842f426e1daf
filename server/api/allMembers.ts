import type {AccountType, Member} from '#/core/records'
import {type Changes, RefusedError, readAll} from '../records.ts'
import {idIn, stringsIn} from './body.ts'
import type {Endpoints} from './contract.ts'
import {hasPrivilege, membersOf, mustHavePrivilege} from './privileges.ts'

/**
 * The names of the screens in a stored list. `stored` isn't always a list:
 * - The database returns a list with gaps as a map.
 * - If a member's account type is "constructor", looking up its screens finds a built-in function. The access rules
 *   allow types that don't exist.
 */
const screensIn = (stored: unknown) => stringsIn(Object.values(stored ?? []))

/** The screens on a member's home screen. Older records contain them as JSON text. */
function homeScreenOf({portals, homeOrder}: Member) {
  if (portals) return screensIn(portals)
  try {
    return stringsIn((JSON.parse(homeOrder ?? '[]') as {navName: string}[]).map(({navName}) => navName))
  } catch {
    return []
  }
}

/** Changes that an admin applies to all members at once. */
export const allMembers = {
  'add-portal-for-all-users'(call) {
    const {records, appID} = call
    const navName = idIn(call, 'portalID')
    const {index = null} = call.body
    // Being an editor of this one screen isn't enough, since this changes everybody's home screen.
    if (!hasPrivilege(records, appID, call.caller, 'EditAllPortals')) mustHavePrivilege(call, 'EditDefaultPortals')
    const app = `/apps/${appID}`
    if (!records.get(`${app}/content/allPortals/metadata/${navName}`)) throw new RefusedError('This screen is gone.')
    if (index !== null && !(Number.isInteger(index) && Number(index) >= 0))
      throw new RefusedError('There is no such place.')

    const withScreen = (screens: string[]) => {
      const others = screens.filter(name => name !== navName)
      return others.toSpliced(index === null ? others.length : Number(index), 0, navName)
    }
    const changes: Changes = {}
    const types = readAll<AccountType>(records, `${app}/userAccountConfig/accountTypes`)
    const olderDefaults = readAll<unknown>(records, `${app}/content/defaultPortals`)
    const screensOf = (type: string) => screensIn(types[type]?.defaultPortals ?? olderDefaults[type])
    for (const [uid, member] of membersOf(records, appID)) {
      // Members without a stored home screen get a copy of their account type's screens.
      const ownScreens = homeScreenOf(member)
      changes[`${app}/users/${uid}/portals`] = withScreen(
        ownScreens.length > 0 ? ownScreens : screensOf(member.type ?? ''),
      )
    }
    for (const type of new Set([...Object.keys(types), ...Object.keys(olderDefaults)])) {
      const screens = withScreen(screensOf(type))
      changes[`${app}/content/defaultPortals/${type}`] = screens
      if (types[type]) changes[`${app}/userAccountConfig/accountTypes/${type}/defaultPortals`] = screens
    }
    records.update(changes)
  },

  'add-task-for-all-users'(call) {
    const {records, appID} = call
    const task = idIn(call, 'task')
    const type = idIn(call, 'type')
    // Requires the privilege for groups: the only task that the app gives to everybody is to choose their groups.
    mustHavePrivilege(call, 'EditUserGroups')
    if (type !== 'todo' && type !== 'done') throw new RefusedError('A task is to do or done.')
    const paths = membersOf(records, appID).map(([uid]) => `/apps/${appID}/users/${uid}/tasks/${type}/${task}`)
    records.update(Object.fromEntries(paths.map(path => [path, true])))
  },
} satisfies Endpoints
