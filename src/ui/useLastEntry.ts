import {useState} from 'react'

/** The end of a list that somebody is still typing into a field: nobody is corrected before they are done with it. */
export function useLastEntry(text: string) {
  const [isTyping, setIsTyping] = useState(false)
  return {
    unfinished: isTyping ? (text.split(/[,;\t\r\n]/).at(-1) ?? '') : '',
    type: () => setIsTyping(true),
    leave: () => setIsTyping(false),
  }
}
