import {useEffect} from 'react'
import type {Navigation} from '#/core/routes'
import {fillWindow} from '#/device/frame'

/** On a computer, a screen that holds wide things takes the whole window while it is the one in view. */
export function useWholeWindow(navigation: Navigation, isWanted: boolean) {
  useEffect(() => {
    if (!isWanted) return
    fillWindow(navigation.isFocused())
    const stops = [
      navigation.addListener('focus', () => fillWindow(true)),
      navigation.addListener('blur', () => fillWindow(false)),
    ]
    return () => {
      for (const stop of stops) stop()
      fillWindow(false)
    }
  }, [navigation, isWanted])
}
