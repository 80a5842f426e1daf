import {useRef, useState} from 'react'

/**
 * A text that is saved at every keystroke. If a save fails, the text returns to the last saved one. `write` resolves to
 * whether the text was saved.
 */
export function useAutosavedText(stored: string, write: (text: string) => Promise<boolean>) {
  const [lastStored, setLastStored] = useState(stored)
  const [saved, setSaved] = useState(stored)
  const [pendingText, setPendingText] = useState<string>()
  const latestNumber = useRef(0)
  if (lastStored !== stored) {
    setLastStored(stored)
    setSaved(stored)
  }

  const change = async (text: string) => {
    const number = ++latestNumber.current
    setPendingText(text)
    if (await write(text)) setSaved(text)
    if (number === latestNumber.current) setPendingText(undefined)
  }
  return [pendingText ?? saved, (text: string) => void change(text)] as const
}
