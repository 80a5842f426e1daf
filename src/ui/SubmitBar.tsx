import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {Button} from './Button'

type Props = {
  text: string
  icon?: string
  isReady: boolean
  /** If this returns a promise, the button spins and is disabled until it settles. */
  onPress: () => unknown
  /** Notes below the button. */
  children?: ReactNode
}

/** The button that ends a form, always in reach: the frame takes it as its footer. */
export function SubmitBar({text, icon, isReady, onPress, children}: Props) {
  const paddingBottom = 8 + useBottomInset()
  return (
    <View style={[styles.bar, {paddingBottom}]}>
      <Button text={text} icon={icon} disabled={!isReady} style={!isReady && styles.faint} onPress={onPress} />
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    paddingTop: 8,
    paddingHorizontal: 16,
    alignItems: 'center',
    backgroundColor: 'white',
    boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.15)',
  },
  faint: {opacity: 0.4},
})
