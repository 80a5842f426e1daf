import {useState} from 'react'

/**
 * A field for a list, such as addresses, with the end of it that somebody is still typing: nobody is corrected before they
 * are done with that.
 */
export function useLastEntry(value: string, setValue: (text: string) => void) {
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
