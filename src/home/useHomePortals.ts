import {useCallback, useEffect, useRef, useState} from 'react'
import {byTitle} from '#/blocks/portals/byTitle'
import {filterPortals} from '#/core/portals'
import type {Portal} from '#/core/records'
import {keepStartReads} from '#/data/startReads'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {preparePortalCode} from '#/ui/openPortal'
import {defaultHome, visiblePortals} from './chooseHome'
import {readHere} from './readHere'

async function readAllPortals(): Promise<Portal[]> {
  const all = (await Database.getAllPortalMetadata()) ?? {}
  return Object.entries(all).map(([navName, metadata]) => ({...metadata, navName}))
}

async function readHome(showRestrictedFeeds: boolean) {
  const type = Rex.getUserType()
  const [hiddenFeeds, tasks, defaults, settings] = await Promise.all([
    showRestrictedFeeds ? [] : Database.fetchHiddenFeeds(),
    Database.fetchTasks(),
    type ? Database.getDefaultPortalMetadata(type) : [],
    Database.fetchUserHomeScreenSettings(),
  ])
  const chosen = defaultHome({tasks, settings, defaults, hiddenFeeds})
  return {
    portals: chosen ?? visiblePortals(await Database.getUserPortals(), hiddenFeeds),
    isDefault: chosen !== null,
    hiddenFeeds,
    /** Before this visit. */
    wasCustomized: Boolean(tasks?.done?.customizeHomeScreen),
  }
}

/**
 * The member's home screen and the rest of the app's screens. It waits until it is known whether all feeds may be seen:
 * the defaults that are shown are also saved, and none may be missing.
 */
export function useHomePortals(seesAllFeeds?: boolean) {
  const [home, setHome] = useState<Awaited<ReturnType<typeof readHome>>>()
  const [allPortals, setAllPortals] = useState<Portal[]>()
  const lastTurn = useRef(0)

  const keepAll = useCallback((portals: Portal[]) => {
    Rex.setAllPortals(portals)
    setAllPortals(portals)
  }, [])

  const refresh = useCallback(async () => {
    if (seesAllFeeds === undefined) return
    lastTurn.current += 1
    const turn = lastTurn.current
    // What another screen has arranged shows at once.
    setHome(shown => shown && {...shown, portals: Rex.getHomePortals()})

    const found = await readHere(() => readHome(seesAllFeeds))
    if (turn !== lastTurn.current) return
    if (found.isDefault) Rex.orderChanged(found.portals)
    else Rex.updateHome(found.portals)
    setHome(shown => ({...found, wasCustomized: (shown ?? found).wasCustomized}))
  }, [seesAllFeeds])

  useEffect(() => {
    // Until then, these may be another app's.
    Rex.updateHome([])
    Rex.setAllPortals([])
    void readHere(readAllPortals).then(keepAll)
  }, [keepAll])

  useEffect(() => void refresh(), [refresh])

  const isLoaded = home !== undefined && allPortals !== undefined
  useEffect(() => {
    if (!isLoaded) return
    keepStartReads()
    const idle = setTimeout(() => Rex.getHomePortals().forEach(preparePortalCode), 500)
    return () => clearTimeout(idle)
  }, [isLoaded])

  const reloadAll = async () => {
    const portals = (await readHere(readAllPortals)).sort(byTitle)
    keepAll(portals)
    return portals
  }

  const {portals = [], hiddenFeeds = []} = home ?? {}
  const taken = new Set([...portals.map(({navName}) => navName), ...hiddenFeeds])
  return {
    isLoaded,
    portals,
    hiddenFeeds,
    wasCustomized: home?.wasCustomized ?? false,
    appIsEmpty: allPortals?.length === 0,
    /** Not on the home screen, but could be. */
    inactivePortals: filterPortals((allPortals ?? []).filter(({navName}) => !taken.has(navName))),
    refresh,
    reloadAll,
  }
}
