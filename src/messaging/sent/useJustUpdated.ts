import {useEffect, useRef, useState} from 'react'

/** True for a moment after each change of something that has come before. */
export function useJustUpdated(value: unknown) {
  const [isNew, setIsNew] = useState(false)
  const hasCome = useRef(false)
  useEffect(() => {
    if (value === undefined) return
    if (hasCome.current) {
      setIsNew(true)
      setTimeout(() => setIsNew(false), 500)
    }
    hasCome.current = true
  }, [value])
  return isNew
}
