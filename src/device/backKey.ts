import {BackHandler} from 'react-native'

/**
 * Called for Android's back key before the screens are; answering true keeps it from them. Returns the function that
 * stops listening.
 */
export function listenToBackKey(answer: () => boolean) {
  const listener = BackHandler.addEventListener('hardwareBackPress', answer)
  return () => listener.remove()
}
