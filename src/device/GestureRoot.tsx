import type {ReactNode} from 'react'
import {StyleSheet, useWindowDimensions, View} from 'react-native'
import {GestureHandlerRootView} from 'react-native-gesture-handler'
import {frameStyle} from './frame'

/**
 * Wraps the whole program. Gestures work only inside this view, and it keeps the layout's proportions when a tablet is
 * rotated or a phone is unfolded.
 */
export const GestureRoot = ({children}: {children: ReactNode}) => (
  <GestureHandlerRootView style={styles.root}>
    <View style={frameStyle(useWindowDimensions())}>{children}</View>
  </GestureHandlerRootView>
)

const styles = StyleSheet.create({root: {flex: 1, alignItems: 'center'}})
