import {useEffect, useState} from 'react'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {useNavigation} from '#/ui/useNavigation'

/**
 * Remembers the current app. The result restores it, or leaves all apps if the build lists several and the user isn't
 * signed in.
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
 * Restores the former app when users go back from a screen on which they can open other apps. An app that they open
 * there becomes the current one.
 */
export function useReturnToFormerApp() {
  const navigation = useNavigation()
  const [restoreApp] = useState(rememberApp)
  // `beforeRemove` comes before the screen below renders again, which needs the restored app's colours. Entering an app
  // resets the navigation state (`RESET`): then the new app stays the current one.
  useEffect(
    () => navigation.addListener('beforeRemove', ({data}) => data.action.type !== 'RESET' && restoreApp()),
    [navigation, restoreApp],
  )
}
