import type {ReactNode} from 'react'
import {StyleSheet, useWindowDimensions, View} from 'react-native'
import {GestureHandlerRootView} from 'react-native-gesture-handler'
import {frameIn} from './frame'

/** Around the whole program: fingers are followed in it, and it keeps its shape when a tablet turns or a phone unfolds. */
export const GestureRoot = ({children}: {children: ReactNode}) => (
  <GestureHandlerRootView style={styles.root}>
    <View style={frameIn(useWindowDimensions())}>{children}</View>
  </GestureHandlerRootView>
)

const styles = StyleSheet.create({root: {flex: 1, alignItems: 'center'}})
