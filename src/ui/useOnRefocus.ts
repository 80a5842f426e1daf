import {useEffect, useEffectEvent} from 'react'
import {AppState} from 'react-native'
import {useNavigation} from './useNavigation'

/**
 * Calls `onReturn` when the user comes back: from a screen that this one opened, from another app, or the next morning.
 */
export function useOnRefocus(onReturn: () => void) {
  const navigation = useNavigation()
  const returned = useEffectEvent(onReturn)
  useEffect(() => {
    let wasLeft = false
    const leave = () => {
      wasLeft = true
    }
    const comeBack = () => {
      if (!wasLeft || !navigation.isFocused()) return
      wasLeft = false
      returned()
    }
    const stopBlur = navigation.addListener('blur', leave)
    const stopFocus = navigation.addListener('focus', comeBack)
    const listening = AppState.addEventListener('change', state => {
      if (state === 'background') leave()
      if (state === 'active') comeBack()
    })
    return () => {
      stopBlur()
      stopFocus()
      listening.remove()
    }
  }, [navigation])
}
