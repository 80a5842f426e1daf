import {useSyncExternalStore} from 'react'
import {AppState} from 'react-native'

const listen = (changed: () => void) => {
  const listening = AppState.addEventListener('change', changed)
  return () => listening.remove()
}

/** Whether somebody can see the app: not in a hidden tab, nor on a phone that was put away. */
export const useInSight = () => useSyncExternalStore(listen, () => AppState.currentState !== 'background')
