import {useEffect, useEffectEvent} from 'react'
import type {Navigation} from '#/core/routes'

/** When somebody comes back to a screen from those that it opened. */
export function useReturn(navigation: Navigation, onReturn: () => void) {
  const returned = useEffectEvent(onReturn)
  useEffect(() => {
    let wasLeft = false
    const stopBlur = navigation.addListener('blur', () => {
      wasLeft = true
    })
    const stopFocus = navigation.addListener('focus', () => {
      if (wasLeft) returned()
    })
    return () => {
      stopBlur()
      stopFocus()
    }
  }, [navigation])
}
