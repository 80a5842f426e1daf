import {type NavigationHelpers, type ParamListBase, StackActions} from '@react-navigation/native'
import {useEffect, useEffectEvent} from 'react'
import {pressBackKey} from './backKey.web'
import {forgetForward, goTo, hasMoreBelow, readMove, startedAt} from './browserHistory.web'

type Screen = {key: string; name: string; params?: object}

/** Number of the history entry below the first screen. After a reload, the entries of earlier screens are below it. */
let baseEntry = Math.max(startedAt - 1, 0)
/** There is no screen to go back to, so the next press of Back leaves the site. */
let isLeaving = false

/**
 * A press of Back is lost while the page itself moves through the history. So wait for a second press before moving.
 */
let settleTimer: ReturnType<typeof setTimeout> | undefined
const settleDelay = 600

let shown: Screen[] = []
/** The screens that Forward opens again, the next one last. `on` is the key of the screen below. */
let closed: (Screen & {on?: string})[] = []

/** Compares the open screens with the previous ones, to know what Forward can open. */
function trackScreens(now: Screen[]) {
  const kept = shown.filter(({key}, n) => key === now[n]?.key).length
  if (now.length > kept) {
    closed = []
    forgetForward()
  } else {
    const gone = shown.map((screen, n) => ({...screen, on: shown[n - 1]?.key})).slice(kept)
    closed.push(...gone.reverse())
  }
  shown = now
}

const functionsIn = (params: object = {}) => Object.values(params).filter(value => typeof value === 'function')

/**
 * Whether a closed screen can be opened again above the screen `below`: either that is still the same one, or all
 * callbacks of the closed screen are also among its parameters. Otherwise, they may belong to a screen that is gone.
 */
const canOpenOn = ({on, params}: (typeof closed)[number], below?: Screen) =>
  on === below?.key || functionsIn(params).every(given => functionsIn(below?.params).includes(given))

const isDialogOpen = () => document.querySelector('[aria-modal=true]') !== null

/**
 * Connects the browser's buttons with the screens:
 * - Back closes whatever covers the screen, otherwise it works like the back arrow in the app's bar.
 * - Forward reopens closed screens.
 * - If there is nothing to go back to, a second press of Back leaves the site.
 */
export function useBrowserBack(navigation: NavigationHelpers<ParamListBase>) {
  const screens = (): Screen[] => navigation.getState().routes
  const settle = () => goTo(isLeaving ? 0 : baseEntry + screens().length)

  /** Goes back one step. Returns whether there may be more to go back to. */
  const back = () => {
    if (pressBackKey()) return true
    const before = screens()
    if (before.length > 1) navigation.goBack()
    if (screens().length < before.length) return true
    isLeaving = before.length === 1
    if (isLeaving) baseEntry = 0
    return false
  }
  const forward = () => {
    const next = closed.at(-1)
    if (!next || isDialogOpen() || !canOpenOn(next, screens().at(-1))) return
    closed.pop()
    navigation.dispatch(StackActions.push(next.name, next.params))
    shown = screens()
  }

  const stay = useEffectEvent(() => {
    clearTimeout(settleTimer)
    isLeaving = false
    settle()
  })
  const move = useEffectEvent(() => {
    clearTimeout(settleTimer)
    const steps = readMove()
    if (steps) isLeaving = false
    for (let n = steps; n < 0 && back(); n++);
    for (let n = steps; n > 0; n--) forward()
    trackScreens(screens())
    if (steps < 0 && !isLeaving && hasMoreBelow()) settleTimer = setTimeout(() => stay(), settleDelay)
    else settle()
  })
  useEffect(() => {
    const listening = new AbortController()
    const {signal} = listening
    addEventListener('popstate', () => move(), {signal})
    addEventListener('click', () => stay(), {signal, capture: true})
    return () => listening.abort()
  }, [])

  const {routes} = navigation.getState()
  const follow = useEffectEvent((now: Screen[]) => {
    if (now === shown) return
    trackScreens(now)
    stay()
  })
  useEffect(() => follow(routes), [routes])
}
