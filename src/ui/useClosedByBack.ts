import {NavigationContext} from '@react-navigation/native'
import {use, useEffectEvent, useLayoutEffect} from 'react'
import {listenToBackKey} from '#/device/backKey'

/**
 * For overlays that aren't a `Modal`: the back key of a phone, Escape and the browser's Back close the newest overlay,
 * not the screen below it.
 */
export function useClosedByBack(close: () => void) {
  const screen = use(NavigationContext)
  const handleBack = useEffectEvent(() => {
    const isInFront = screen?.isFocused() ?? true
    if (isInFront) close()
    return isInFront
  })
  // A layout effect, so that it stops listening as soon as the overlay disappears.
  useLayoutEffect(() => listenToBackKey(() => handleBack()), [])
}
