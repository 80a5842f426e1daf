import {useEffect, useEffectEvent} from 'react'
import {AppState} from 'react-native'

/** When somebody comes back to the app from another one, or from another page of the browser. */
export function useReturnToApp(onReturn: () => void) {
  const returned = useEffectEvent(onReturn)
  useEffect(() => {
    const listener = AppState.addEventListener('change', state => {
      if (state === 'active') returned()
    })
    return () => listener.remove()
  }, [])
}
