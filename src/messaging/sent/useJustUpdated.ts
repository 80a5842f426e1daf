import {useEffect, useRef, useState} from 'react'

/** True for half a second after each change of `value`. Loading the first value doesn't count. */
export function useJustUpdated(value: unknown) {
  const [isNew, setIsNew] = useState(false)
  const hasValue = useRef(false)
  useEffect(() => {
    const isChange = hasValue.current && value !== undefined
    if (value !== undefined) hasValue.current = true
    setIsNew(isChange)
    const timer = setTimeout(() => setIsNew(false), 500)
    return () => clearTimeout(timer)
  }, [value])
  return isNew
}
