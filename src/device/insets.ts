import {use} from 'react'
import {SafeAreaInsetsContext} from 'react-native-safe-area-context'
import {platformOS} from './platform'

/** What a phone's home indicator covers at the lower edge. */
export const useBottomInset = () => use(SafeAreaInsetsContext)?.bottom ?? 0

/** What lies below a keyboard. Android tells its height without the bar under it, iPhones with it. */
export function useInsetBelowKeyboard() {
  const inset = useBottomInset()
  return platformOS === 'android' ? inset : 0
}
