import {useCallback, useEffect, useRef, useState} from 'react'
import {byTitle} from '#/blocks/portals/byTitle'
import {filterPortals} from '#/core/portals'
import type {Portal} from '#/core/records'
import type {OnUpdatePortal} from '#/core/routes'
import {tryAgain} from '#/core/tryAgain'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {defaultHome, visiblePortals} from './chooseHome'
import {stayingInThisApp} from './stayingInThisApp'

async function readAllPortals(): Promise<Portal[]> {
  const all = (await Database.getAllPortalMetadata()) ?? {}
  return Object.entries(all).map(([navName, metadata]) => ({...metadata, navName}))
}

async function readHome(showRestrictedFeeds: boolean) {
  const type = Rex.getUserType()
  const [{hiddenActivityFeedPortals: hiddenFeeds}, tasks, defaults, settings] = await Promise.all([
    Database.fetchAllActivityFeeds({showRestrictedFeeds}),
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
  const [isStillHere] = useState(stayingInThisApp)
  const lastTurn = useRef(0)

  const keepAll = useCallback(
    (portals: Portal[]) => {
      if (!isStillHere()) return
      Rex.setAllPortals(portals)
      setAllPortals(portals)
    },
    [isStillHere],
  )

  const refresh = useCallback(async () => {
    if (seesAllFeeds === undefined) return
    lastTurn.current += 1
    const turn = lastTurn.current
    // What another screen has arranged shows at once.
    setHome(shown => shown && {...shown, portals: Rex.getHomePortals()})

    const found = await tryAgain(() => readHome(seesAllFeeds))
    if (turn !== lastTurn.current || !isStillHere()) return
    if (found.isDefault) Rex.orderChanged(found.portals)
    else Rex.updateHome(found.portals)
    setHome(shown => ({...found, wasCustomized: (shown ?? found).wasCustomized}))
  }, [seesAllFeeds, isStillHere])

  useEffect(() => {
    // Until then, these may be another app's.
    Rex.updateHome([])
    Rex.setAllPortals([])
    void tryAgain(readAllPortals).then(keepAll)
  }, [keepAll])

  useEffect(() => void refresh(), [refresh])

  const reload: OnUpdatePortal = async (onDone, refreshesHome = true) => {
    const portals = (await tryAgain(readAllPortals)).sort(byTitle)
    keepAll(portals)
    onDone?.(portals)
    if (refreshesHome) void refresh()
  }

  const {portals = [], hiddenFeeds = []} = home ?? {}
  const taken = new Set([...portals.map(({navName}) => navName), ...hiddenFeeds])
  return {
    isLoaded: home !== undefined && allPortals !== undefined,
    portals,
    hiddenFeeds,
    wasCustomized: home?.wasCustomized ?? false,
    appIsEmpty: !allPortals?.length,
    /** Not on the home screen, but could be. */
    inactivePortals: filterPortals((allPortals ?? []).filter(({navName}) => !taken.has(navName))),
    refresh,
    reload,
  }
}
