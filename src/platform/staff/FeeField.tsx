import {useState} from 'react'
import {InputBox} from '#/ui/InputBox'
import {isUnclear} from './feeTexts'

type Props = {
  header: string
  description?: string
  placeholder: string
  isOff?: boolean
  /** The stored number as text. It is shown unless the user is typing. */
  value: string
  onChangeText: (text: string) => void
}

/** A field for a number. While the user is typing, unfinished forms such as "1." stay as they are. */
export function FeeField({isOff, value, onChangeText, ...field}: Props) {
  const [typed, setTyped] = useState<string | null>(null)
  const isRefused = typed !== null && isUnclear(typed)
  return (
    <InputBox
      {...field}
      headerStyle={{fontSize: 16}}
      headerColorOverride={isOff ? 'gray' : undefined}
      keyboardType="decimal-pad"
      value={typed ?? value}
      isInvalid={isRefused}
      onChangeText={text => {
        setTyped(text)
        onChangeText(text)
      }}
      onBlur={() => {
        if (!isRefused) setTyped(null)
      }}
    />
  )
}
