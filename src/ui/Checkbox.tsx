import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, type TextStyle, type ViewStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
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

/** Shows what its caller holds, and changes nothing by itself. */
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
  const glyph = radio
    ? {set: 'MaterialIcons', name: checked ? 'radio-button-checked' : 'radio-button-unchecked'}
    : {set: 'MaterialCommunityIcons', name: checked ? 'checkbox-marked' : 'checkbox-blank-outline'}

  return (
    <Touchable
      accessibilityRole={radio ? 'radio' : 'checkbox'}
      aria-checked={checked}
      disabled={disabled}
      onPress={() => onChange(!checked)}
      style={[styles.row, disabled && styles.disabled, style]}
    >
      <Icon {...glyph} size={28} color={iconColor || Rex.getConfig()?.colors?.button || Glob.get('vantiloColor')} />
      <Text style={[styles.text, textStyle]}>{text}</Text>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  row: {width: '100%', marginVertical: 2, flexDirection: 'row', alignItems: 'center'},
  disabled: {opacity: 0.3},
  text: {flex: 1, marginLeft: 10, fontSize: 14, color: 'black'},
})
