import type {ReactNode} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {frame} from '#/device/frame'
import {Rex} from '#/services/Rex'
import {BackgroundImage} from '#/ui/BackgroundImage'
import splash from '#build/splash.png'

/**
 * The build's splash picture, shown until the first screen is known. In browsers, it appears after a short delay
 * (public/index.html).
 */
export const Splash = ({children}: {children: ReactNode}) => (
  <BackgroundImage
    id="splash"
    source={splash}
    style={[
      styles.splash,
      {backgroundColor: Rex.getConfig()?.colors?.background},
      Boolean(children) && styles.belowLogo,
    ]}
  >
    {children ?? <View />}
    <ActivityIndicator size="large" color="#eee" accessibilityLabel="Loading" />
  </BackgroundImage>
)

const styles = StyleSheet.create({
  splash: {flex: 1, justifyContent: 'space-evenly', alignItems: 'center'},
  belowLogo: {paddingTop: 0.29 * frame.height},
})
