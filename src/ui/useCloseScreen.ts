import {StackActions} from '@react-navigation/native'
import {useEffect, useRef} from 'react'
import {useNavigation} from './useNavigation'

/**
 * Returns a function that closes the screen of this component, even if another screen has been opened on top of it.
 * (`goBack` would close the top one.) It does nothing if the user has already left the screen.
 */
export function useCloseScreen() {
  const navigation = useNavigation()
  const isUnmounted = useRef(false)
  useEffect(() => {
    isUnmounted.current = false
    return () => {
      isUnmounted.current = true
    }
  }, [])
  return () => {
    if (!isUnmounted.current) navigation.dispatch({...StackActions.pop(), target: navigation.getState().key})
  }
}
