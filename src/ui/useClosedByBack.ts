import {NavigationContext} from '@react-navigation/native'
import {use, useEffectEvent, useLayoutEffect} from 'react'
import {listenToBackKey} from '#/device/backKey'

/**
 * For what covers a screen without being a `Modal`: a phone's back key, Escape and the browser's Back close the newest
 * such thing, and not the screen below it.
 */
export function useClosedByBack(close: () => void) {
  const screen = use(NavigationContext)
  const answer = useEffectEvent(() => {
    const isInFront = screen?.isFocused() ?? true
    if (isInFront) close()
    return isInFront
  })
  // A layout effect, so that it stops listening as soon as it disappears.
  useLayoutEffect(() => listenToBackKey(() => answer()), [])
}
