import {TextInput as SystemTextInput} from 'react-native'
import type {TextInputProps} from './TextInput'

/** As on a phone: the cursor alone shows the focus, in its own colour, and the field grows with its text. */
export function TextInput({selectionColor, isInvalid, style, ...rest}: TextInputProps) {
  const own: object = {
    caretColor: selectionColor,
    outlineStyle: 'none',
    textOverflow: 'ellipsis',
    fieldSizing: rest.multiline ? 'content' : undefined,
  }
  const invalid: object = {'aria-invalid': isInvalid}
  return <SystemTextInput style={[own, style]} {...invalid} {...rest} />
}
