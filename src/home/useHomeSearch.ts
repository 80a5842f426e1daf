import {useState} from 'react'
import {LayoutAnimation} from 'react-native'
import type {FoundPortal} from '#/blocks/portals/PageList'
import type {Portal} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'

const spring = {type: 'spring', property: 'scaleXY', springDamping: 0.7} as const
const rearranging = {duration: 400, create: spring, update: spring}

/** Screens by name, those on the home screen first. What was found counts until the home screen changes. */
export function useHomeSearch(portals: Portal[], inactivePortals: Portal[]) {
  const [search, setSearch] = useState<{among: Portal[]; found: FoundPortal[]}>()

  const find = (text: string) => {
    Analytics.logEvent('touch_root_search', {search_phrase: text})
    LayoutAnimation.configureNext(rearranging)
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
