import {useState} from 'react'
import {InputBox} from '#/ui/InputBox'
import {hasAmbiguousComma} from './feeTexts'

type Props = {
  header: string
  description?: string
  placeholder: string
  isOff?: boolean
  /** The current number as text, even if it is unsaved. It is shown unless the user is editing the field. */
  value: string
  onChangeText: (text: string) => void
}

/**
 * A field for a number. While the user is editing, unfinished numbers such as "1." stay as they are. "1,000" is marked
 * as invalid, and stays until the user corrects it: it may mean one or a thousand.
 */
export function FeeField({isOff, value, onChangeText, ...field}: Props) {
  const [editedText, setEditedText] = useState<string | null>(null)
  const isInvalid = editedText !== null && hasAmbiguousComma(editedText)
  return (
    <InputBox
      {...field}
      headerStyle={{fontSize: 16}}
      headerColorOverride={isOff ? 'gray' : undefined}
      keyboardType="decimal-pad"
      value={editedText ?? value}
      isInvalid={isInvalid}
      onChangeText={text => {
        setEditedText(text)
        onChangeText(text)
      }}
      onBlur={() => {
        if (!isInvalid) setEditedText(null)
      }}
    />
  )
}
