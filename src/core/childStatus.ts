import type {Child} from './partnerRecords'

type Times = Pick<Child, 'first_day' | 'last_day'> & {isCurrentSession?: boolean}

/** Whether a child goes to the school now. "all": nothing is known, so only a list of all children shows it. */
export function childStatus({first_day, last_day, isCurrentSession}: Times, now = Date.now()) {
  if (last_day && Date.parse(last_day) < now) return 'left'
  if (first_day && Date.parse(first_day) > now) return 'incoming'
  return isCurrentSession ? 'current' : 'all'
}
