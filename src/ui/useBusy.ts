import {useRef, useState} from 'react'

/** Runs `act` and tells that it is busy until the promise it gives is settled; meanwhile it doesn't run again. */
export function useBusy<Given extends unknown[]>(act?: (...given: Given) => unknown) {
  const [isBusy, setIsBusy] = useState(false)
  // A second tap comes before the first one has drawn anything.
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
