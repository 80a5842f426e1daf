import {useRef, useState} from 'react'

/** Runs `action`, and is busy until the returned promise settles. Ignores further calls meanwhile. */
export function useBusy<Args extends unknown[]>(action?: (...args: Args) => unknown) {
  const [isBusy, setIsBusy] = useState(false)
  // A ref, since a second tap may come before the first one has caused a re-render.
  const isRunning = useRef(false)

  const run = async (...args: Args) => {
    if (isRunning.current) return
    const result = action?.(...args)
    if (!(result instanceof Promise)) return
    isRunning.current = true
    setIsBusy(true)
    try {
      await result
    } finally {
      isRunning.current = false
      setIsBusy(false)
    }
  }
  return {isBusy, run: (...args: Args) => void run(...args)}
}
