import {usePreventRemove} from '@react-navigation/native'
import {useEffect, useRef} from 'react'
import {blockUnload} from '#/device/beforeUnload'
import {Util} from '#/services/Util'
import {useNavigation} from './useNavigation'

/**
 * Warns about unsaved input:
 * - Browsers ask before the page is closed or reloaded.
 * - The warning that users see before they sign out mentions the input.
 */
export function useWarnBeforeUnload(isUnsaved: boolean) {
  useEffect(() => (isUnsaved ? blockUnload('something that you wrote') : undefined), [isUnsaved])
}

/** Asks before a screen with unsaved input closes. Returns a function that closes it without asking. */
export function useAskBeforeLeaving(isUnsaved: boolean) {
  const navigation = useNavigation()
  useWarnBeforeUnload(isUnsaved)
  const isConfirmed = useRef(false)
  usePreventRemove(isUnsaved, ({data}) => {
    const leave = () => navigation.dispatch(data.action)
    if (isConfirmed.current) return leave()
    Util.alert('Leave this screen?', 'What you typed here will be lost.', [
      {text: 'Stay', style: 'cancel'},
      {text: 'Leave', style: 'destructive', onPress: leave},
    ])
  })
  return () => {
    isConfirmed.current = true
    navigation.goBack()
  }
}
