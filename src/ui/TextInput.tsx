import type {ComponentProps} from 'react'
import {TextInput as SystemTextInput} from 'react-native'

export type TextInputProps = ComponentProps<typeof SystemTextInput> & {
  /** What stands there won't do: those who can't see its border hear it. */
  isInvalid?: boolean
}

export const TextInput = ({isInvalid, ...props}: TextInputProps) => (
  <SystemTextInput
    maxFontSizeMultiplier={1.2}
    underlineColorAndroid="transparent"
    accessibilityHint={isInvalid ? 'Invalid' : undefined}
    {...props}
  />
)
