import {useState} from 'react'
import {School} from '#/services/School'
import {useNavigation} from '#/ui/useNavigation'

/**
 * Whether the first screen of an app, such as its welcome screen, has a back button. In a build for a single app, the
 * first screen of that app has none, since users start there.
 *
 * This is determined only once: `navigation.canGoBack()` also returns true while another screen is open on top.
 */
export function useShowsBackButton() {
  const navigation = useNavigation()
  return useState(() => !School.isAppInOwnBuild() && navigation.canGoBack())[0]
}
