import {type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {appColorOnWhite} from './appColors'
import {palette} from './palette'
import {blackOrWhiteOn} from './readable'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props = {
  text: string | number
  label?: string
  style?: StyleProp<ViewStyle>
  isSelected: boolean
  /** Draws a border, for example around today's date. */
  isMarked?: boolean
  disabled?: boolean
  onPress: () => void
}

/** One of several options, such as a day or an hour in a picker. */
export function Choice({text, label, style, isSelected, isMarked, disabled, onPress}: Props) {
  const color = appColorOnWhite(palette.textBody)
  return (
    <Touchable
      accessibilityLabel={label}
      accessibilityRole="radio"
      aria-checked={isSelected}
      disabled={disabled}
      style={[styles.choice, style, isMarked && {borderColor: color}, isSelected && {backgroundColor: color}]}
      onPress={onPress}
    >
      <Text style={[styles.text, disabled && {color: '#ccc'}, isSelected && {color: blackOrWhiteOn(color)}]}>
        {text}
      </Text>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  choice: {
    height: 40,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: {fontSize: 16, color: palette.textPrimary},
})
