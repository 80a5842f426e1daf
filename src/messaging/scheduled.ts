import type {ScheduledEvent} from '#/data/scheduledPushes'

/** Whether an event is still scheduled: the event itself, or a newer version of it that the user `uid` has made. */
export const hasScheduledVersion = (events: Record<string, ScheduledEvent> | null, eventID: string, uid?: string) =>
  Object.entries(events ?? {}).some(
    ([id, {replaces, schedulerUserID}]) => id === eventID || (replaces === eventID && schedulerUserID === uid),
  )

export type ScheduledNotification = ScheduledEvent & {eventID: string}

const timeOf = ({timestamp = ''}: ScheduledEvent) => Date.parse(timestamp) || 0

/** Returns the scheduled notifications, the next one first. Other types of events are left out. */
export const listScheduledNotifications = (events?: Record<string, ScheduledEvent> | null): ScheduledNotification[] =>
  Object.entries(events ?? {})
    .map(([eventID, event]) => ({...event, eventID}))
    .filter(({type}) => type === 'notification')
    .sort((a, b) => timeOf(a) - timeOf(b))
