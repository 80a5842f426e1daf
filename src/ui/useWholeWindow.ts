import {useEffect} from 'react'
import {fillWindow} from '#/device/frame'
import {useNavigation} from './useNavigation'

/** On computers, a screen with wide content uses the whole window while it is focused. */
export function useWholeWindow(isWanted: boolean) {
  const navigation = useNavigation()
  useEffect(() => {
    if (!isWanted) return
    fillWindow(navigation.isFocused())
    const stops = [
      navigation.addListener('focus', () => fillWindow(true)),
      navigation.addListener('blur', () => fillWindow(false)),
    ]
    return () => {
      for (const stop of stops) stop()
      fillWindow(false)
    }
  }, [navigation, isWanted])
}
