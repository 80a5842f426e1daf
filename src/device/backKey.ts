import {BackHandler} from 'react-native'

/**
 * Listens to Android's back key, before the screens do. If `answer` returns true, the screens don't get the event.
 * Returns the function that stops listening.
 */
export function listenToBackKey(answer: () => boolean) {
  const listener = BackHandler.addEventListener('hardwareBackPress', answer)
  return () => listener.remove()
}
