import type {ReactNode} from 'react'
import {ActivityIndicator, ImageBackground, StyleSheet, View} from 'react-native'
import {Rex} from '#/services/Rex'
import splash from '#build/splash.png'

/** The build's picture until the first screen is known. */
export const Splash = ({children}: {children: ReactNode}) => (
  <ImageBackground
    source={splash}
    style={[styles.splash, {backgroundColor: Rex.getConfig()?.colors?.background}]}
    // A browser would draw it in its own size.
    imageStyle={styles.picture}
  >
    {children ?? <View />}
    <ActivityIndicator size="large" color="#eee" />
  </ImageBackground>
)

const styles = StyleSheet.create({
  splash: {flex: 1, justifyContent: 'space-evenly', alignItems: 'center'},
  picture: {width: '100%', height: '100%'},
})
