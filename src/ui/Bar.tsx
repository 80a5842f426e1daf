import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {BackgroundContext} from './background'
import {barHeight, statusBarPadding} from './barSizes'

/** The title and colours of a bar. */
export type BarLook = {text: string; color: string; barColor?: string}

export const Bar = ({barColor, children}: {barColor?: string; children: ReactNode}) => (
  <View style={[styles.bar, {backgroundColor: barColor}]}>
    <BackgroundContext value={barColor}>{children}</BackgroundContext>
  </View>
)

/** A slot for buttons beside the title. */
export const BarSlot = ({children}: {children?: ReactNode}) => <View style={styles.slot}>{children}</View>

const styles = StyleSheet.create({
  bar: {width: '100%', height: barHeight, paddingTop: statusBarPadding, flexDirection: 'row', alignItems: 'center'},
  slot: {flex: 1, height: '100%', justifyContent: 'center'},
})
