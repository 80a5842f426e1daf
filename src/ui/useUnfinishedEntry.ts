import {useState} from 'react'

/**
 * For a field with a list of entries, such as e-mail addresses. `unfinished` is the last entry while the user is still
 * typing, so that the form can wait with its error message.
 */
export function useUnfinishedEntry(value: string, setValue: (text: string) => void) {
  const [isTyping, setIsTyping] = useState(false)
  const onChangeText = (text: string) => {
    setIsTyping(true)
    setValue(text)
  }
  return {
    unfinished: isTyping ? (value.split(/[,;\t\r\n]/).at(-1) ?? '') : '',
    field: {value, onChangeText, onBlur: () => setIsTyping(false)},
  }
}
