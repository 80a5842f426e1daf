import {use} from 'react'
import {SafeAreaInsetsContext} from 'react-native-safe-area-context'

/** What a phone's home indicator covers at the lower edge. */
export const useBottomInset = () => use(SafeAreaInsetsContext)?.bottom ?? 0
