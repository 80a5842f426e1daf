import type {ComponentProps} from 'react'
import {StyleSheet, TextInput as SystemTextInput} from 'react-native'
import {palette} from './palette'

export type TextInputProps = ComponentProps<typeof SystemTextInput> & {
  /** Tells screen readers that the text is invalid. For sighted users, the calling component colours the border. */
  isInvalid?: boolean
}

export const TextInput = ({isInvalid, placeholderTextColor = palette.placeholder, style, ...props}: TextInputProps) => (
  <SystemTextInput
    maxFontSizeMultiplier={1.2}
    placeholderTextColor={placeholderTextColor}
    underlineColorAndroid="transparent"
    accessibilityHint={isInvalid ? 'Invalid' : undefined}
    style={[styles.text, style]}
    {...props}
  />
)

// In dark mode, Android would use white text.
const styles = StyleSheet.create({text: {color: 'black'}})
