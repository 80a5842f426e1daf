import type {ScheduledEvent} from '#/data/scheduledPushes'

export type Scheduled = ScheduledEvent & {eventID: string}

const timeOf = ({timestamp = ''}: ScheduledEvent) => Date.parse(timestamp) || 0

/** Soonest first. An event of another kind watches the connected school's announcements. */
export const scheduledNotifications = (events?: Record<string, ScheduledEvent> | null): Scheduled[] =>
  Object.entries(events ?? {})
    .map(([eventID, event]) => ({...event, eventID}))
    .filter(({type}) => type === 'notification')
    .sort((a, b) => timeOf(a) - timeOf(b))
