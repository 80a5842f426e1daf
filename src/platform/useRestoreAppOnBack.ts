import {useEffect, useState} from 'react'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {useNavigation} from '#/ui/useNavigation'

/**
 * Remembers the current app, and returns a function that restores it. For visitors of a build with several apps
 * (`appIsVantilolike`), that function closes the open app instead: the app id is 'VANTILO' while no app is open.
 */
function rememberApp() {
  const appID = School.getDatabaseAppID()
  const config = Rex.getConfig()
  const type = Rex.getUserType()

  return () => {
    if (Glob.get('appIsVantilolike') && !Rex.getLoginStatus()) {
      School.setDatabaseAppID('VANTILO')
      Rex.resetConfig()
      Rex.setUserType('')
    } else if (School.getDatabaseAppID() !== appID) {
      School.setDatabaseAppID(appID)
      Rex.setConfig(config)
      Rex.setUserType(type)
    }
  }
}

/**
 * For screens on which users can choose or make another app. If they go back without entering one, the app that was
 * open before is restored.
 */
export function useRestoreAppOnBack() {
  const navigation = useNavigation()
  const [restoreApp] = useState(rememberApp)
  // The event `beforeRemove` comes before the previous screen renders again, so that screen has the colours of the
  // restored app. When users enter an app, the navigation state is reset (`RESET`), and nothing is restored.
  useEffect(
    () => navigation.addListener('beforeRemove', ({data}) => data.action.type !== 'RESET' && restoreApp()),
    [navigation, restoreApp],
  )
}
