import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {barHeight, statusPadding} from './barSizes'
import {Ground} from './ground'

/** The title and colours of a bar. */
export type BarLook = {text: string; color: string; barColor?: string}

export const Bar = ({barColor, children}: {barColor?: string; children: ReactNode}) => (
  <View style={[styles.bar, {backgroundColor: barColor}]}>
    <Ground value={barColor}>{children}</Ground>
  </View>
)

/** A slot for buttons beside the title. */
export const BarSlot = ({children}: {children?: ReactNode}) => <View style={styles.slot}>{children}</View>

const styles = StyleSheet.create({
  bar: {width: '100%', height: barHeight, paddingTop: statusPadding, flexDirection: 'row', alignItems: 'center'},
  slot: {flex: 1, height: '100%', justifyContent: 'center'},
})
