import {useEffect, useState} from 'react'

const startOfToday = () => new Date().setHours(0, 0, 0, 0)

/** When today began. Pages stay open overnight. */
export function useToday() {
  const [today, setToday] = useState(startOfToday)
  useEffect(() => {
    const timer = setInterval(() => setToday(startOfToday()), 30_000)
    return () => clearInterval(timer)
  }, [])
  return today
}
