import {useEffect, useMemo, useRef, useState} from 'react'
import {byTitle} from '#/blocks/portals/byTitle'
import {filterAllowedPortals} from '#/core/portals'
import type {Member, Portal} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {preloadPortalCode} from '#/ui/openPortal'
import {combineReads, useRead} from '#/ui/reading'
import {preloadScreen} from '#/ui/screenPreloads'
import {useWhen} from '#/ui/useWhen'
import {readAllPortals, readHome} from './readHome'

/**
 * The member, their home screen and all other screens of the app.
 *
 * Feeds for subscribers only are hidden from members who haven't subscribed (`closedFeeds`). Admins who may edit all
 * screens see these feeds nevertheless, except while they view the app as a member (`isMemberView`).
 */
export function useHome(isMemberView: boolean) {
  useEffect(() => {
    // `Rex` may still contain the screens of the previous app.
    Rex.updateHome([])
    Rex.setAllPortals([])
    return Database.keepMemberSynced()
  }, [])

  const [appID] = useState(School.getDatabaseAppID)
  const home = useRead(() => readHome(appID), [appID])
  useWhen(home.value, ({isDefault, portals}) => {
    Rex.updateHome(portals)
    if (isDefault) Database.assignDefaultPortals(portals).catch(() => {})
  })

  const homePortals = home.value?.portals ?? noPortals
  const hiddenFeeds = home.value?.[isMemberView ? 'closedFeeds' : 'hiddenFeeds'] ?? noFeeds
  const portals = useMemo(
    () => homePortals.filter(({navName}) => !hiddenFeeds.includes(navName)),
    [homePortals, hiddenFeeds],
  )
  const refresh = () => {
    // Another screen may have rearranged the tiles. Shows their new order while the home screen reloads.
    if (home.value) home.setValue({...home.value, isDefault: false, portals: Rex.getHomePortals()})
    return home.refetch()
  }

  const isReload = useRef(false)
  const allPortals = useRead(async () => {
    const loaded = await readAllPortals(appID)
    // In the order of creation when the app opens, and by title after an admin has changed a screen.
    Rex.setAllPortals(isReload.current ? loaded.sort(byTitle) : loaded)
    return loaded
  }, [appID])
  const reloadAll = async () => {
    isReload.current = true
    await allPortals.refetch()
    return Rex.getAllPortals()
  }

  // The member's record as it was when the home screen opened.
  const [member, setMember] = useState<Member>()
  if (home.value && !member) setMember(home.value.member)

  const wait = combineReads([home, allPortals])
  const isLoaded = !wait.isLoading && !wait.failure
  useEffect(() => {
    if (!isLoaded) return
    // Stores which data this start has read, so that the next one can prefetch it.
    Database.saveTracedPaths('start').catch(() => {})
    const timer = setTimeout(() => {
      Rex.getHomePortals().forEach(preloadPortalCode)
      // The screens that open from the bar and the side menu.
      for (const route of ['notifications', 'settings', 'admin']) preloadScreen(route)
    }, 500)
    return () => clearTimeout(timer)
  }, [isLoaded])

  const excluded = new Set([...portals.map(({navName}) => navName), ...hiddenFeeds])
  return {
    member,
    wait,
    isLoaded,
    portals,
    hiddenFeeds,
    wasCustomized: Boolean(member?.tasks?.done?.customizeHomeScreen),
    isAppEmpty: allPortals.value?.length === 0,
    /** Screens that the member may see (`filterAllowedPortals`), but that aren't on the home screen. */
    inactivePortals: filterAllowedPortals((allPortals.value ?? []).filter(({navName}) => !excluded.has(navName))),
    refresh,
    reloadAll,
    /** Finds screens that others have created since the app was opened. */
    findNewPortals: allPortals.refetchSilently,
  }
}

const noPortals: Portal[] = []
const noFeeds: string[] = []
