import {BackHandler} from 'react-native'

/** Hears of Android's back key before the screens do. Answering true keeps it from them. Gives the function that ends it. */
export function listenToBackKey(answer: () => boolean) {
  const listener = BackHandler.addEventListener('hardwareBackPress', answer)
  return () => listener.remove()
}
