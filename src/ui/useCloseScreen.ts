import {StackActions} from '@react-navigation/native'
import {useEffect, useRef} from 'react'
import {useNavigation} from './useNavigation'

/**
 * Gives what closes the screen that this navigation belongs to, even below another one, where `goBack` would close that.
 * Once somebody has left the screen, it does nothing.
 */
export function useCloseScreen() {
  const navigation = useNavigation()
  const isGone = useRef(false)
  useEffect(() => {
    isGone.current = false
    return () => {
      isGone.current = true
    }
  }, [])
  return () => {
    if (!isGone.current) navigation.dispatch({...StackActions.pop(), target: navigation.getState().key})
  }
}
