import type {ScheduledEvent} from '#/data/scheduledPushes'

/** Whether the event is still scheduled, unchanged or as a newer version by the same person. */
export const isStillScheduled = (events: Record<string, ScheduledEvent> | null, eventID: string, uid?: string) =>
  Object.entries(events ?? {}).some(
    ([id, {replaces, schedulerUserID}]) => id === eventID || (replaces === eventID && schedulerUserID === uid),
  )

export type ScheduledNotification = ScheduledEvent & {eventID: string}

const timeOf = ({timestamp = ''}: ScheduledEvent) => Date.parse(timestamp) || 0

/**
 * Scheduled notifications, soonest first. Other types of events are left out, such as the check for announcements of
 * the school.
 */
export const listScheduledNotifications = (events?: Record<string, ScheduledEvent> | null): ScheduledNotification[] =>
  Object.entries(events ?? {})
    .map(([eventID, event]) => ({...event, eventID}))
    .filter(({type}) => type === 'notification')
    .sort((a, b) => timeOf(a) - timeOf(b))
