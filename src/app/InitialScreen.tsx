import {Suspense, useEffect, useState} from 'react'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {School} from '#/services/School'
import {firstScreens} from './firstScreens'
import {Splash} from './Splash'
import {type FirstScreen, startUp} from './startUp'
import {fetchLatestAppVersion} from './updateApp'

/** Chooses the first screen once and draws it in its own place, at the bottom of the stack. */
export function InitialScreen({navigation}: ScreenProps<'vantilo'>) {
  const [chosen, setChosen] = useState<FirstScreen>()

  useEffect(() => {
    Analytics.initialize()
    setTimeout(fetchLatestAppVersion, 1000)
    startUp().then(setChosen)
  }, [])

  const splash = <Splash navigation={navigation} />
  if (!chosen) return splash

  const Screen = firstScreens[School.getDatabaseAppID() === 'VANTILO' ? 'vantiloWelcome' : chosen]
  return (
    <Suspense fallback={splash}>
      <Screen navigation={navigation} />
    </Suspense>
  )
}
