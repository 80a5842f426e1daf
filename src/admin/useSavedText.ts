import {useRef, useState} from 'react'

/**
 * A text that is saved at every keystroke. After a refused save it goes back to what was stored last. `write` tells
 * whether it was stored.
 */
export function useSavedText(stored: string, write: (text: string) => Promise<boolean>) {
  const [told, setTold] = useState(stored)
  const [kept, setKept] = useState(stored)
  const [typed, setTyped] = useState<string>()
  const newest = useRef(0)
  if (told !== stored) {
    setTold(stored)
    setKept(stored)
  }

  const change = async (text: string) => {
    const number = ++newest.current
    setTyped(text)
    if (await write(text)) setKept(text)
    if (number === newest.current) setTyped(undefined)
  }
  return [typed ?? kept, (text: string) => void change(text)] as const
}
