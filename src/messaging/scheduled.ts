import type {ScheduledEvent} from '#/data/scheduledPushes'

/** What is to be sent in place of this event: itself, or what the same person has made of it meanwhile. */
export const isStanding = (events: Record<string, ScheduledEvent> | null, eventID: string, uid?: string) =>
  Object.entries(events ?? {}).some(
    ([id, {replaces, schedulerUserID}]) => id === eventID || (replaces === eventID && schedulerUserID === uid),
  )

export type Scheduled = ScheduledEvent & {eventID: string}

const timeOf = ({timestamp = ''}: ScheduledEvent) => Date.parse(timestamp) || 0

/** Soonest first. An event of another kind watches the connected school's announcements. */
export const scheduledNotifications = (events?: Record<string, ScheduledEvent> | null): Scheduled[] =>
  Object.entries(events ?? {})
    .map(([eventID, event]) => ({...event, eventID}))
    .filter(({type}) => type === 'notification')
    .sort((a, b) => timeOf(a) - timeOf(b))
