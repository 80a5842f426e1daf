import {type ComponentProps, useState} from 'react'
import {TextInput} from '#/ui/TextInput'

type Props = Omit<ComponentProps<typeof TextInput>, 'value' | 'onChangeText'> & {
  value: number
  onChangeText: (text: string) => void
}

/**
 * A field for a number from 1 up. If the user clears it, the caller sets `value` to 1. This 1 is selected, so that the
 * next digit replaces it. Otherwise, typing "30" would give 130.
 */
export function NumberField({value, onChangeText, ...field}: Props) {
  const [selection, setSelection] = useState<{start: number; end: number}>()
  return (
    <TextInput
      selectTextOnFocus
      {...field}
      value={String(value)}
      selection={selection}
      onChangeText={text => {
        // A new object each time, since the 1 has to be selected again if the user deletes it.
        setSelection(text === '' ? {start: 0, end: 1} : undefined)
        onChangeText(text)
      }}
    />
  )
}
