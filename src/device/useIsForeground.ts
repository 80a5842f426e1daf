import {useSyncExternalStore} from 'react'
import {AppState} from 'react-native'

const listen = (changed: () => void) => {
  const listening = AppState.addEventListener('change', changed)
  return () => listening.remove()
}

/**
 * Whether the app is in the foreground. False in a hidden browser tab, or when a phone shows another app or is locked.
 */
export const useIsForeground = () => useSyncExternalStore(listen, () => AppState.currentState !== 'background')
