import {useEffect, useEffectEvent} from 'react'
import {AppState} from 'react-native'
import {useNavigation} from './useNavigation'

/** Calls `onReturn` when the user comes back to this screen, from another screen or from another program. */
export function useOnRefocus(onReturn: () => void) {
  const navigation = useNavigation()
  const handleReturn = useEffectEvent(onReturn)
  useEffect(() => {
    let wasLeft = false
    const noteLeaving = () => {
      wasLeft = true
    }
    const reportReturn = () => {
      if (!wasLeft || !navigation.isFocused()) return
      wasLeft = false
      handleReturn()
    }
    const stopBlur = navigation.addListener('blur', noteLeaving)
    const stopFocus = navigation.addListener('focus', reportReturn)
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'background') noteLeaving()
      if (state === 'active') reportReturn()
    })
    return () => {
      stopBlur()
      stopFocus()
      subscription.remove()
    }
  }, [navigation])
}
