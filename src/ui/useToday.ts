import {useSyncExternalStore} from 'react'
import {friendlyDate} from '#/core/dates'

const everyHalfMinute = (look: () => void) => {
  const timer = setInterval(look, 30_000)
  return () => clearInterval(timer)
}

/** What `read` makes of the present time. Pages stay open overnight, and are drawn anew when that changes. */
export const useClock = <Value extends string | number | undefined>(read: () => Value) =>
  useSyncExternalStore(everyHalfMinute, read)

const startOfToday = () => new Date().setHours(0, 0, 0, 0)

/** When today began. */
export const useToday = () => useClock(startOfToday)

/** Formats days as "Today" or "Yesterday", and redraws when a new day begins. */
export function useFriendlyDate() {
  useToday()
  return friendlyDate
}
