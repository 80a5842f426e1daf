import {useEffect, useRef, useState} from 'react'

/** True for half a second after each change of `value`. Loading the first value doesn't count. */
export function useJustUpdated(value: unknown) {
  const [isNew, setIsNew] = useState(false)
  const hasValue = useRef(false)
  useEffect(() => {
    if (value === undefined) return
    if (hasValue.current) {
      setIsNew(true)
      setTimeout(() => setIsNew(false), 500)
    }
    hasValue.current = true
  }, [value])
  return isNew
}
