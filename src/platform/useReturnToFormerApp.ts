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

/** Whoever looks around here makes other apps the current one. When they go back, the app they came from is again. */
export function useReturnToFormerApp() {
  const navigation = useNavigation()
  const [endVisit] = useState(startVisit)
  // Before the screen below draws itself again, with that app's colours. Whoever enters an app resets the screens, and
  // stays there.
  useEffect(
    () => navigation.addListener('beforeRemove', ({data}) => data.action.type !== 'RESET' && endVisit()),
    [navigation, endVisit],
  )
}
