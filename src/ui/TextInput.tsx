import type {ComponentProps} from 'react'
import {TextInput as SystemTextInput} from 'react-native'

export type TextInputProps = ComponentProps<typeof SystemTextInput>

export const TextInput = (props: TextInputProps) => (
  <SystemTextInput maxFontSizeMultiplier={1.2} underlineColorAndroid="transparent" {...props} />
)
