import {useState} from 'react'
import {School} from '#/services/School'
import {useNavigation} from '#/ui/useNavigation'

/** Whether there is something before an app's front door. It is asked once: later, screens above would count too. */
export function useWayBack() {
  const navigation = useNavigation()
  return useState(() => !School.isBuildsOwnApp() && navigation.canGoBack())[0]
}
