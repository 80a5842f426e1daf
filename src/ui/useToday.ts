import {useSyncExternalStore} from 'react'
import {friendlyDate} from '#/core/dates'

const everyHalfMinute = (onTick: () => void) => {
  const timer = setInterval(onTick, 30_000)
  return () => clearInterval(timer)
}

/** A value that `read` computes from the current time. Re-renders when it changes, since pages stay open overnight. */
export const useClock = <Value extends string | number | undefined>(read: () => Value) =>
  useSyncExternalStore(everyHalfMinute, read)

const startOfToday = () => new Date().setHours(0, 0, 0, 0)

/** The start of today, as a timestamp. */
export const useToday = () => useClock(startOfToday)

/** Formats dates relative to today, like "Yesterday", and re-renders when a new day begins. */
export function useFriendlyDate() {
  useToday()
  return friendlyDate
}
