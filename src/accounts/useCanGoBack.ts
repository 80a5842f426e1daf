import {useState} from 'react'
import {School} from '#/services/School'
import {useNavigation} from '#/ui/useNavigation'

/**
 * Whether users can go back from an app's first screen. The result never changes: otherwise, screens that are opened on
 * top would count, too.
 */
export function useCanGoBack() {
  const navigation = useNavigation()
  return useState(() => !School.isBuildsOwnApp() && navigation.canGoBack())[0]
}
