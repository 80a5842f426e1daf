import {useEffect, useMemo, useRef, useState} from 'react'
import {byTitle} from '#/blocks/portals/byTitle'
import {filterPortals} from '#/core/portals'
import type {Member, Portal} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {preloadPortalCode} from '#/ui/openPortal'
import {allOf, useRead} from '#/ui/reading'
import {preloadScreen} from '#/ui/screenPreloads'
import {useWhen} from '#/ui/useWhen'
import {readAllPortals, readHome} from './readHome'

/**
 * The member, their home screen and all other screens of the app. With `viewsAsMember`, feeds are hidden as for members
 * without privileges.
 */
export function useHome(viewsAsMember: boolean) {
  useEffect(() => {
    // These may still be the screens of the previous app.
    Rex.updateHome([])
    Rex.setAllPortals([])
    return Database.keepMemberSynced()
  }, [])

  const home = useRead(readHome, [])
  useWhen(home.value, ({isDefault, portals}) => {
    Rex.updateHome(portals)
    if (isDefault) Database.giveUserPortals(portals).catch(() => {})
  })

  const own = home.value?.portals ?? none
  const hiddenFeeds = home.value?.[viewsAsMember ? 'closedFeeds' : 'hiddenFeeds'] ?? noFeeds
  const portals = useMemo(() => own.filter(({navName}) => !hiddenFeeds.includes(navName)), [own, hiddenFeeds])
  const refresh = () => {
    // Tiles may have been arranged on another screen. Shows their new order while the home screen is reloading.
    if (home.value) home.setValue({...home.value, isDefault: false, portals: Rex.getHomePortals()})
    return home.refetch()
  }

  const isReload = useRef(false)
  const all = useRead(async () => {
    const found = await readAllPortals()
    Rex.setAllPortals(isReload.current ? found.sort(byTitle) : found)
    return found
  }, [])
  const reloadAll = async () => {
    isReload.current = true
    await all.refetch()
    return Rex.getAllPortals()
  }

  // The member's record as it was when the home screen opened.
  const [member, setMember] = useState<Member>()
  if (home.value && !member) setMember(home.value.member)

  const wait = allOf([home, all])
  const isLoaded = !wait.isLoading && !wait.failure
  useEffect(() => {
    if (!isLoaded) return
    Database.saveTrace('start').catch(() => {})
    const idle = setTimeout(() => {
      Rex.getHomePortals().forEach(preloadPortalCode)
      // The screens that open from the bar and the side menu.
      for (const route of ['notifications', 'settings', 'admin']) preloadScreen(route)
    }, 500)
    return () => clearTimeout(idle)
  }, [isLoaded])

  const taken = new Set([...portals.map(({navName}) => navName), ...hiddenFeeds])
  return {
    member,
    wait,
    isLoaded,
    portals,
    hiddenFeeds,
    wasCustomized: Boolean(member?.tasks?.done?.customizeHomeScreen),
    appIsEmpty: all.value?.length === 0,
    /** Screens that the member could add to the home screen. */
    inactivePortals: filterPortals((all.value ?? []).filter(({navName}) => !taken.has(navName))),
    refresh,
    reloadAll,
    /** Finds screens that others have created since the app was opened. */
    lookForNewPortals: all.refetchSilently,
  }
}

const none: Portal[] = []
const noFeeds: string[] = []
