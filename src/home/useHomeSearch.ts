import {useState} from 'react'
import type {ListedPortal} from '#/blocks/portals/PageList'
import type {Portal} from '#/core/records'
import {searchItems} from '#/core/search'
import {animateNextLayout} from '#/device/nextLayout'
import {Analytics} from '#/services/Analytics'

/**
 * Searches screens by title: first those on the home screen (`portals`), then the others (`inactivePortals`). Returns
 * the results as `portals`, or the whole home screen if there is no search. The search ends when the home screen
 * changes.
 */
export function useHomeSearch(portals: Portal[], inactivePortals: Portal[]) {
  const [search, setSearch] = useState<{searchedPortals: Portal[]; results: ListedPortal[]}>()

  const find = (text: string) => {
    Analytics.logEvent('touch_root_search', {search_phrase: text})
    animateNextLayout()
    const others = inactivePortals.map(portal => ({...portal, isInactivePortal: true}))
    const results = [portals, others].flatMap(list => searchItems<'txtName', ListedPortal>(list, text, 'txtName'))
    setSearch(text ? {searchedPortals: portals, results} : undefined)
  }

  return {
    portals: search?.searchedPortals === portals ? search.results : portals,
    find,
    clear: () => setSearch(undefined),
  }
}
