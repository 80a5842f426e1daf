import {useState} from 'react'
import type {FoundPortal} from '#/blocks/portals/PageList'
import type {Portal} from '#/core/records'
import {searchItems} from '#/core/search'
import {animateNextLayout} from '#/device/nextLayout'
import {Analytics} from '#/services/Analytics'

/** Searches screens by title, with those on the home screen first. A change of the home screen ends the search. */
export function useHomeSearch(portals: Portal[], inactivePortals: Portal[]) {
  const [search, setSearch] = useState<{among: Portal[]; found: FoundPortal[]}>()

  const find = (text: string) => {
    Analytics.logEvent('touch_root_search', {search_phrase: text})
    animateNextLayout()
    const others = inactivePortals.map(portal => ({...portal, isInactivePortal: true}))
    const results = [portals, others].flatMap(list => searchItems<'txtName', FoundPortal>(list, text, 'txtName'))
    setSearch(text ? {among: portals, found: results} : undefined)
  }

  return {
    portals: search?.among === portals ? search.found : portals,
    find,
    clear: () => setSearch(undefined),
  }
}
