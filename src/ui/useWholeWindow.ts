import {useEffect} from 'react'
import {fillWindow} from '#/device/frame'
import {useNavigation} from './useNavigation'

/**
 * For screens with wide content. On computers, such a screen is as wide as the browser window while it is focused.
 * Other screens are only as wide as a phone.
 */
export function useWholeWindow(isEnabled: boolean) {
  const navigation = useNavigation()
  useEffect(() => {
    if (!isEnabled) return
    fillWindow(navigation.isFocused())
    const unsubscribers = [
      navigation.addListener('focus', () => fillWindow(true)),
      navigation.addListener('blur', () => fillWindow(false)),
    ]
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe()
      fillWindow(false)
    }
  }, [navigation, isEnabled])
}
