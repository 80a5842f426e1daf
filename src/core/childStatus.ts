import type {Child} from './partnerRecords'

type Times = Pick<Child, 'first_day' | 'last_day'> & {
  /** Whether the child is enrolled for the current school year. */
  isCurrentSession?: boolean
}

/**
 * Returns "left", "incoming" or "current", like the options of the status filter. If the status is unknown, it returns
 * "all", since only the option "All Children" shows such a child.
 */
export function childStatus({first_day, last_day, isCurrentSession}: Times, now = Date.now()) {
  if (last_day && Date.parse(last_day) < now) return 'left'
  if (first_day && Date.parse(first_day) > now) return 'incoming'
  return isCurrentSession ? 'current' : 'all'
}
