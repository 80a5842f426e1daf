import {useState} from 'react'
import type {FoundPortal} from '#/blocks/portals/PageList'
import type {Portal} from '#/core/records'
import {animateNextLayout} from '#/device/nextLayout'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'

/** Finds screens by name, those on the home screen first. The result is dropped when the home screen changes. */
export function useHomeSearch(portals: Portal[], inactivePortals: Portal[]) {
  const [search, setSearch] = useState<{among: Portal[]; found: FoundPortal[]}>()

  const find = (text: string) => {
    Analytics.logEvent('touch_root_search', {search_phrase: text})
    animateNextLayout()
    const others = inactivePortals.map(portal => ({...portal, isInactivePortal: true}))
    const found = [portals, others].flatMap(list => Util.searchItems<'txtName', FoundPortal>(list, text, 'txtName'))
    setSearch(text ? {among: portals, found} : undefined)
  }

  return {
    shown: search?.among === portals ? search.found : portals,
    find,
    forget: () => setSearch(undefined),
  }
}
