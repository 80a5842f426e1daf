import {useEffect, useEffectEvent, useState} from 'react'
import {AppState} from 'react-native'

/**
 * Returns a function to call when something opens outside the app, such as a web page. `onReturn` runs when the user
 * comes back, but not at later returns.
 */
export function useOnNextForeground(onReturn: () => void) {
  const [isAway, setIsAway] = useState(false)
  const handleReturn = useEffectEvent(onReturn)
  useEffect(() => {
    if (!isAway) return
    const subscription = AppState.addEventListener('change', state => {
      if (state !== 'active') return
      setIsAway(false)
      handleReturn()
    })
    return () => subscription.remove()
  }, [isAway])
  return () => setIsAway(true)
}
