import {useRef, useState} from 'react'

/**
 * A text that is saved with every key. What is being typed runs ahead of what is stored, and a refused save gives back
 * what was kept last. `write` tells whether it went well.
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
