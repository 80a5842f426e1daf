import type {AppMetadata} from '#/core/records'
import {searchItems} from '#/core/search'
import {compareStrings} from '#/core/text'

export type JoinedApp = AppMetadata & {key: string}

/**
 * Returns the apps that match the search: those with unread messages first, then by name. Apps that aren't in the
 * directory are left out.
 */
export function listApps(
  appIDs: string[],
  directory: Record<string, AppMetadata>,
  unreadIDs: ReadonlySet<string>,
  searchText: string,
) {
  const apps = appIDs.flatMap((key): JoinedApp[] => (directory[key] ? [{...directory[key], key}] : []))
  const sortKey = ({key, name = ''}: JoinedApp) => (unreadIDs.has(key) ? '0' : '1') + name.toLowerCase()
  return (searchText ? searchItems(apps, searchText, 'name') : apps).sort((a, b) =>
    compareStrings(sortKey(a), sortKey(b)),
  )
}

/** Which tools to show for a list of `count` apps. */
export const toolsForAppCount = (count: number) => ({search: count > 8, removal: count > 1, removeAll: count > 10})
