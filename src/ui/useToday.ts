import {useSyncExternalStore} from 'react'
import {friendlyDate} from '#/core/dates'

const everyHalfMinute = (look: () => void) => {
  const timer = setInterval(look, 30_000)
  return () => clearInterval(timer)
}

/** A value that `read` takes from the present time. Redraws when it changes, since pages stay open overnight. */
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
