import {useEffect, useState} from 'react'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {useNavigation} from '#/ui/useNavigation'

function startVisit() {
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
 * On this screen, users open other apps, which makes them the current app. When users go back, this restores the app
 * that they came from.
 */
export function useReturnToFormerApp() {
  const navigation = useNavigation()
  const [endVisit] = useState(startVisit)
  // Runs before the screen below renders again, since that needs the restored app's colours. Entering an app resets the
  // navigation state: then the new app stays the current one.
  useEffect(
    () => navigation.addListener('beforeRemove', ({data}) => data.action.type !== 'RESET' && endVisit()),
    [navigation, endVisit],
  )
}
