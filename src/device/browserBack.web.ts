import {type NavigationHelpers, type ParamListBase, StackActions} from '@react-navigation/native'
import {useEffect, useEffectEvent} from 'react'
import {pressBackKey} from './backKey.web'
import {forgetForward, goTo, hasMoreBelow, readMove, startedAt} from './browserHistory.web'

type Screen = {key: string; name: string; params?: object}

/** The number of the history entry below the first screen. After a reload, those of former screens lie below it. */
let ground = Math.max(startedAt - 1, 0)
/** There is no screen to go back to, so the next press of Back leaves the site. */
let isLeaving = false

/** While the page itself moves through the history, a press of Back is lost. So it first waits for a second press. */
let settling: ReturnType<typeof setTimeout> | undefined
const pause = 600

let shown: Screen[] = []
/** The screens that Forward opens again, the next one last, each with the screen below it. */
let closed: (Screen & {on?: string})[] = []

function note(now: Screen[]) {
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

/** Whether a closed screen can open here again: the screen whose functions it was given must still be there. */
const canOpenOn = ({on, params}: (typeof closed)[number], below?: Screen) =>
  on === below?.key || functionsIn(params).every(given => functionsIn(below?.params).includes(given))

const isDialogOpen = () => document.querySelector('[aria-modal=true]') !== null

/**
 * The browser's Back does what the arrow in the bar does, after it has closed what covers the screen. Forward opens
 * again what was closed. Where nobody can go back to anything, the second press leaves the site.
 */
export function useBrowserBack(navigation: NavigationHelpers<ParamListBase>) {
  const screens = (): Screen[] => navigation.getState().routes
  const settle = () => goTo(isLeaving ? 0 : ground + screens().length)

  /** Tells whether one more step back could find something. */
  const back = () => {
    if (pressBackKey()) return true
    const before = screens()
    if (before.length > 1) navigation.goBack()
    if (screens().length < before.length) return true
    isLeaving = before.length === 1
    if (isLeaving) ground = 0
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
    clearTimeout(settling)
    isLeaving = false
    settle()
  })
  const move = useEffectEvent(() => {
    clearTimeout(settling)
    const steps = readMove()
    if (steps) isLeaving = false
    for (let n = steps; n < 0 && back(); n++);
    for (let n = steps; n > 0; n--) forward()
    note(screens())
    if (steps < 0 && !isLeaving && hasMoreBelow()) settling = setTimeout(() => stay(), pause)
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
    note(now)
    stay()
  })
  useEffect(() => follow(routes), [routes])
}
