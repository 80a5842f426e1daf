import {type NavigationHelpers, type ParamListBase, StackActions} from '@react-navigation/native'
import {useEffect, useEffectEvent} from 'react'
import {pressBackKey} from './backKey.web'
import {canGoBackOnSite, forgetForwardEntries, goToOrAddEntry, initialEntry, trackMove} from './browserHistory.web'
import {closedScreens, forgetClosedScreens, type Screen} from './closedScreens.web'

/**
 * The first screen has the history entry `baseEntry + 1`, the second screen has the next entry, and so on. `baseEntry`
 * is usually 0. It can be higher after a reload, since the browser keeps the entries of the screens that were open
 * before.
 */
let baseEntry = Math.max(initialEntry - 1, 0)
/** Set when the user presses Back on the first screen: the next press leaves the site. */
let isLeaving = false

/**
 * Delays `syncHistory` after the user has pressed Back. A second press would be lost while the page itself moves
 * through the history.
 */
let syncTimer: ReturnType<typeof setTimeout> | undefined
const syncDelay = 600

let openScreens: Screen[] = []

/** Compares the open screens with the previous ones, to know what Forward can open. */
function trackScreens(screens: Screen[]) {
  const keptCount = openScreens.filter(({key}, n) => key === screens[n]?.key).length
  if (screens.length > keptCount) {
    forgetClosedScreens()
    forgetForwardEntries()
  } else {
    const justClosed = openScreens.map((screen, n) => ({...screen, belowKey: openScreens[n - 1]?.key})).slice(keptCount)
    closedScreens.push(...justClosed.reverse())
  }
  openScreens = screens
}

const functionsIn = (params: object = {}) => Object.values(params).filter(value => typeof value === 'function')

/**
 * Whether a closed screen can be opened again above the screen `below`. The callbacks among the closed screen's
 * parameters may belong to a screen that is gone, so one of these must be true:
 * - `below` was already below the closed screen.
 * - `below` has the same callbacks among its own parameters.
 */
const canOpenOn = ({belowKey, params}: (typeof closedScreens)[number], below?: Screen) =>
  belowKey === below?.key || functionsIn(params).every(callback => functionsIn(below?.params).includes(callback))

const isDialogOpen = () => document.querySelector('[aria-modal=true]') !== null

/**
 * Connects the browser's buttons with the screens:
 * - Back closes whatever covers the screen, otherwise it works like the back arrow in the app's bar.
 * - Forward reopens closed screens.
 * - If there is nothing to go back to, a second press of Back leaves the site.
 */
export function useBrowserBack(navigation: NavigationHelpers<ParamListBase>) {
  const screens = (): Screen[] => navigation.getState().routes
  const syncHistory = () => goToOrAddEntry(isLeaving ? 0 : baseEntry + screens().length)

  /** Goes back one step. Returns whether there may be more to go back to. */
  const back = () => {
    if (pressBackKey()) return true
    const previous = screens()
    if (previous.length > 1) navigation.goBack()
    if (screens().length < previous.length) return true
    isLeaving = previous.length === 1
    if (isLeaving) baseEntry = 0
    return false
  }
  const forward = () => {
    const next = closedScreens.at(-1)
    if (!next || isDialogOpen() || !canOpenOn(next, screens().at(-1))) return
    closedScreens.pop()
    navigation.dispatch(StackActions.push(next.name, next.params))
    openScreens = screens()
  }

  const stayOnSite = useEffectEvent(() => {
    clearTimeout(syncTimer)
    isLeaving = false
    syncHistory()
  })
  const handlePopState = useEffectEvent(() => {
    clearTimeout(syncTimer)
    const steps = trackMove()
    if (steps) isLeaving = false
    for (let n = steps; n < 0 && back(); n++) trackScreens(screens())
    for (let n = steps; n > 0; n--) forward()
    trackScreens(screens())
    if (steps < 0 && !isLeaving && canGoBackOnSite()) syncTimer = setTimeout(() => stayOnSite(), syncDelay)
    else syncHistory()
  })
  useEffect(() => {
    const controller = new AbortController()
    const {signal} = controller
    addEventListener('popstate', () => handlePopState(), {signal})
    addEventListener('click', () => stayOnSite(), {signal, capture: true})
    return () => controller.abort()
  }, [])

  const {routes} = navigation.getState()
  const handleScreenChange = useEffectEvent((current: Screen[]) => {
    if (current === openScreens) return
    trackScreens(current)
    stayOnSite()
  })
  useEffect(() => handleScreenChange(routes), [routes])
}
