import {useEffect} from 'react'
import {fillWindow} from '#/device/frame'
import {useNavigation} from './useNavigation'

/** On computers, a screen with wide content uses the whole window while it is focused. */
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
