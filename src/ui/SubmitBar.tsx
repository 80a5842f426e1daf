import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {Button} from './Button'

type Props = {
  text: string
  icon?: string
  isReady: boolean
  /** If this returns a promise, the button is busy (disabled, with a spinner) until the promise settles. */
  onPress: () => unknown
  /** Notes below the button. */
  children?: ReactNode
}

/** The submit button of a form, always in view. Pass it to `ScreenContainer` or `ListScreen` as `footer`. */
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
