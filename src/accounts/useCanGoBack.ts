import {useState} from 'react'
import {School} from '#/services/School'
import {useNavigation} from '#/ui/useNavigation'

/**
 * Whether users can go back from an app's first screen. Read only once, since screens that are opened later would
 * count, too.
 */
export function useCanGoBack() {
  const navigation = useNavigation()
  return useState(() => !School.isBuildsOwnApp() && navigation.canGoBack())[0]
}
