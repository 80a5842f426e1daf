import {useRef, useState} from 'react'

/** Runs `act`, and is busy until the returned promise settles. Ignores further calls meanwhile. */
export function useBusy<Given extends unknown[]>(act?: (...given: Given) => unknown) {
  const [isBusy, setIsBusy] = useState(false)
  // A ref, since a second tap may come before the first one has caused a re-render.
  const isOpen = useRef(false)

  const run = async (...given: Given) => {
    if (isOpen.current) return
    const done = act?.(...given)
    if (!(done instanceof Promise)) return
    isOpen.current = true
    setIsBusy(true)
    try {
      await done
    } finally {
      isOpen.current = false
      setIsBusy(false)
    }
  }
  return {isBusy, run: (...given: Given) => void run(...given)}
}
