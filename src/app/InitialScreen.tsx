import {useEffect, useState} from 'react'
import type {ScreenProps} from '#/core/routes'
import {fetchNetworkState} from '#/device/network'
import {Analytics} from '#/services/Analytics'
import {firstScreens} from './firstScreens'
import {OfflinePanel} from './OfflinePanel'
import {Splash} from './Splash'
import {chosenScreen, fetchTheRest, start} from './start'

/** Looks for a newer program, after the first screen is drawn. Without a connection nothing happens. */
const update = () =>
  import('./updateApp').then(
    ({fetchLatestAppVersion}) => fetchLatestAppVersion(),
    () => {},
  )

/** Chooses the first screen once and draws it in its own place, at the bottom of the stack. */
export function InitialScreen({navigation}: ScreenProps<'vantilo'>) {
  const [chosen, setChosen] = useState(chosenScreen)
  const [offline, setOffline] = useState(false)

  useEffect(() => {
    const looksForUpdate = setTimeout(update, 1000)
    fetchNetworkState().then(
      state => {
        if (state.isInternetReachable !== true) setOffline(true)
        Analytics.logEvent('action_detectedInternetConnectivityInfo', {state})
      },
      () => {},
    )
    start().then(setChosen)
    if (chosenScreen()) setTimeout(fetchTheRest, 300)
    return () => clearTimeout(looksForUpdate)
  }, [])

  if (!chosen) return <Splash>{offline ? <OfflinePanel /> : null}</Splash>

  const Screen = firstScreens[chosen]
  return <Screen navigation={navigation} />
}
