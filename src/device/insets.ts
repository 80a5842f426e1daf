import {use} from 'react'
import {SafeAreaInsetsContext} from 'react-native-safe-area-context'
import {platformOS} from './platform'

/** Height of the area at the lower edge that an iPhone's home indicator or Android's navigation bar covers. */
export const useBottomInset = () => use(SafeAreaInsetsContext)?.bottom ?? 0

/**
 * Height of Android's navigation bar, which stays visible below the keyboard. On iPhones it is 0, since the keyboard's
 * height already includes the area of the home indicator.
 */
export function useInsetBelowKeyboard() {
  const inset = useBottomInset()
  return platformOS === 'android' ? inset : 0
}
