import {useSyncExternalStore} from 'react'
import {AppState} from 'react-native'

const listen = (onChange: () => void) => {
  const subscription = AppState.addEventListener('change', onChange)
  return () => subscription.remove()
}

/**
 * Whether the app is in the foreground. False in a hidden browser tab, or when a phone shows another app or is locked.
 */
export const useIsForeground = () => useSyncExternalStore(listen, () => AppState.currentState !== 'background')
