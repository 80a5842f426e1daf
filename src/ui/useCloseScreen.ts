import {StackActions} from '@react-navigation/native'
import {useEffect, useRef} from 'react'
import {useNavigation} from './useNavigation'

/**
 * Returns a function that closes the screen that it is called in, even below another screen, where `goBack` would close
 * that one. It does nothing if the user has already left the screen.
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
