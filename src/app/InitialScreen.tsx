import {useEffect, useState} from 'react'
import type {ScreenProps} from '#/core/routes'
import {fetchNetworkState} from '#/device/network'
import {Analytics} from '#/services/Analytics'
import {firstScreens} from './firstScreens'
import {OfflinePanel} from './OfflinePanel'
import {Splash} from './Splash'
import {finishStartUp, getFirstScreen, selectFirstScreen} from './selectFirstScreen'

/** Installs an update of the app if there is one. Failures are ignored, such as a missing connection. */
const update = () =>
  import('./updateApp').then(
    ({fetchLatestAppVersion}) => fetchLatestAppVersion(),
    () => {},
  )

/** Selects the app's first screen and renders it in place, as the lowest screen of the stack. */
export function InitialScreen({navigation}: ScreenProps<'vantilo'>) {
  const [firstScreen, setFirstScreen] = useState(getFirstScreen)
  const [isOffline, setIsOffline] = useState(false)

  useEffect(() => {
    // The delay lets the first screen load first.
    const updateTimer = setTimeout(update, 1000)
    fetchNetworkState().then(
      state => {
        if (state.isInternetReachable !== true) setIsOffline(true)
        Analytics.logEvent('action_detectedInternetConnectivityInfo', {state})
      },
      () => {},
    )
    selectFirstScreen().then(setFirstScreen)
    // For most visitors, `selectFirstScreen` selects the welcome screen at once. The next screens load after it has
    // been drawn.
    if (getFirstScreen()) setTimeout(finishStartUp, 300)
    return () => clearTimeout(updateTimer)
  }, [])

  if (!firstScreen) return <Splash>{isOffline ? <OfflinePanel /> : null}</Splash>

  const Screen = firstScreens[firstScreen]
  return <Screen navigation={navigation} />
}
