import {BackHandler} from 'react-native'

/**
 * Listens to Android's back key, before the screens do. If `onPress` returns true, the screens don't get the event.
 * Returns the function that stops listening.
 */
export function listenToBackKey(onPress: () => boolean) {
  const subscription = BackHandler.addEventListener('hardwareBackPress', onPress)
  return () => subscription.remove()
}
