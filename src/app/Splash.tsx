import {useEffect, useState} from 'react'
import {ActivityIndicator, ImageBackground, StyleSheet, View} from 'react-native'
import type {Navigation} from '#/core/routes'
import {fetchNetworkState} from '#/device/network'
import {Analytics} from '#/services/Analytics'
import {Rex} from '#/services/Rex'
import splash from '#build/splash.png'
import {OfflinePanel} from './OfflinePanel'

/** The build's picture until the first screen is known. */
export function Splash({navigation}: {navigation: Navigation}) {
  const [offline, setOffline] = useState(false)

  useEffect(() => {
    fetchNetworkState().then(
      state => {
        if (state.isInternetReachable !== true) setOffline(true)
        Analytics.logEvent('action_detectedInternetConnectivityInfo', {state})
      },
      () => {},
    )
  }, [])

  return (
    <ImageBackground source={splash} style={[styles.splash, {backgroundColor: Rex.getConfig()?.colors?.background}]}>
      {offline ? <OfflinePanel navigation={navigation} /> : <View />}
      <ActivityIndicator size="large" color="#eee" />
    </ImageBackground>
  )
}

const styles = StyleSheet.create({
  splash: {flex: 1, justifyContent: 'space-evenly', alignItems: 'center'},
})
