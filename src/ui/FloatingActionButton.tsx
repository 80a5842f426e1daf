import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {useButtonFill} from './background'
import {shadow} from './Style'
import {Touchable} from './Touchable'
import {useWarnIfInScrollingBody} from './useWarnIfInScrollingBody'

type Props = {
  icon: ReactNode
  onPress?: () => void
  /** Accessible name. */
  label: string
  /** Whether the button's menu is open. Undefined if the button has no menu. */
  isOpen?: boolean
  style?: StyleProp<ViewStyle>
}

/** A round button over the lower right corner of a screen. Pass it to `ScreenContainer` or `ListScreen` as `footer`. */
export function FloatingActionButton({icon, onPress, label, isOpen, style}: Props) {
  useWarnIfInScrollingBody('FloatingActionButton')
  const fill = useButtonFill()
  const marginBottom = useBottomInset()
  return (
    <Touchable
      accessibilityLabel={label}
      aria-haspopup={isOpen !== undefined}
      aria-expanded={isOpen}
      onPress={onPress}
      style={[styles.button, {marginBottom}, fill, style]}
    >
      {icon}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    zIndex: 10,
    right: 30,
    bottom: 30,
    width: 80,
    height: 80,
    borderRadius: 100,
    alignItems: 'center',
    justifyContent: 'center',
    ...shadow(0.2, 20),
  },
})
