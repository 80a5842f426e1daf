import type {Child} from './partnerRecords'

/** Whether a child goes to the school now. "all": nothing is known, so only a list of all children shows it. */
export function childStatus({first_day, last_day, isCurrentSession}: Child, now = Date.now()) {
  if (last_day && Date.parse(last_day) < now) return 'left'
  if (first_day && Date.parse(first_day) > now) return 'incoming'
  return isCurrentSession ? 'current' : 'all'
}

/** Everybody once: first the children of this session, marked as such, then those of other sessions only. */
export function childrenOfAllSessions(current: Child[], all: Child[]): Child[] {
  const ids = new Set(current.map(({id}) => id))
  return [...current.map(child => ({...child, isCurrentSession: true})), ...all.filter(({id}) => !ids.has(id))]
}
