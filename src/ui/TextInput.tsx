import type {ComponentProps} from 'react'
import {StyleSheet, TextInput as SystemTextInput} from 'react-native'
import {palette} from './palette'

export type TextInputProps = ComponentProps<typeof SystemTextInput> & {
  /** Tells screen readers that the text is invalid. For sighted users, the calling component colours the border. */
  isInvalid?: boolean
}

/** Phones add a space after an e-mail address that they suggest, which would make it invalid. Browsers remove it. */
const withoutSuggestedSpace = (text: string) => text.replace(/(@\S+)\s+$/, '$1')

export const TextInput = ({
  isInvalid,
  placeholderTextColor = palette.placeholder,
  style,
  onChangeText,
  ...props
}: TextInputProps) => (
  <SystemTextInput
    maxFontSizeMultiplier={1.2}
    placeholderTextColor={placeholderTextColor}
    underlineColorAndroid="transparent"
    accessibilityHint={isInvalid ? 'Invalid' : undefined}
    style={[styles.text, style]}
    onChangeText={
      props.keyboardType === 'email-address' ? text => onChangeText?.(withoutSuggestedSpace(text)) : onChangeText
    }
    {...props}
  />
)

// In dark mode, Android would use white text.
const styles = StyleSheet.create({text: {color: 'black'}})
