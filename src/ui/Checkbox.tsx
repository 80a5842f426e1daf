import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, type TextStyle, type ViewStyle} from 'react-native'
import {useAccentColor} from './background'
import {Icon} from './icons/Icon'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props = {
  checked?: boolean
  text?: ReactNode
  onChange?: (checked: boolean) => void
  disabled?: boolean
  radio?: boolean
  iconColor?: string
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

/** A controlled checkbox or radio button. */
export function Checkbox({
  checked = false,
  text,
  onChange = () => {},
  disabled,
  radio,
  iconColor,
  style,
  textStyle,
}: Props) {
  return (
    <Touchable
      accessibilityRole={radio ? 'radio' : 'checkbox'}
      aria-checked={checked}
      disabled={disabled}
      onPress={() => onChange(!checked)}
      style={[styles.row, disabled && styles.disabled, style]}
    >
      <CheckMark checked={checked} radio={radio} color={iconColor} />
      <Text style={[styles.text, textStyle]}>{text}</Text>
    </Touchable>
  )
}

type MarkProps = {checked: boolean; radio?: boolean; color?: string}

/** Only the box, for rows that can be tapped as a whole. */
export function CheckMark({checked, radio, color}: MarkProps) {
  const accent = useAccentColor(color)
  const glyph = radio
    ? {set: 'MaterialIcons', name: checked ? 'radio-button-checked' : 'radio-button-unchecked'}
    : {set: 'MaterialCommunityIcons', name: checked ? 'checkbox-marked' : 'checkbox-blank-outline'}
  return <Icon {...glyph} size={28} color={accent} />
}

const styles = StyleSheet.create({
  row: {width: '100%', paddingVertical: 2, flexDirection: 'row', alignItems: 'center'},
  disabled: {opacity: 0.3},
  text: {flex: 1, marginLeft: 10, fontSize: 14, color: 'black'},
})
