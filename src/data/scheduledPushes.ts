import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import type {PushNotificationRequest} from '#/core/records'
import {apiAct} from './cloud'
import {live, read} from './records'
import {getUserID} from './signIn'

const addressed = (request: PushNotificationRequest) => ({
  ...request,
  databaseAppID: getDatabaseAppID(),
  appIsWithinVantilo: glob.appIsVantilolike,
})

/** Sends a notification. With `replacedEventID`, it replaces a scheduled one. */
export const sendPushNotification = (
  request: PushNotificationRequest,
  replacedEventID: string | undefined,
  draft: string,
) => apiAct('send-push-notification', {...addressed(request), replacedEventID}, draft)

// Scheduled notifications, sent by the server

export type ScheduledEvent = {
  type?: string
  timestamp?: string
  notification?: PushNotificationRequest
  schedulerUserID?: string
  /** Why the server couldn't send the notification at its time. */
  failure?: string
  /** The earlier version that this one replaced. */
  replaces?: string
}

const scheduled = () => `/scheduledEvents/${getDatabaseAppID()}`

export const [subscribeToScheduledEvents, unsubscribeFromScheduledEvents] =
  live<Record<string, ScheduledEvent>>(scheduled)

export const isStillScheduled = async (eventID: string) => Boolean(await read(`${scheduled()}/${eventID}`))

/** If the same event is changed several times, the last change wins. */
export function schedulePushNotification(
  request: PushNotificationRequest,
  timestamp: Date | string,
  schedulerUserID: string | null,
  replacedEventID: string | undefined,
  draft: string | null,
) {
  const notification = addressed(request)
  const fields = {timestamp, schedulerUserID: schedulerUserID || getUserID(), notification, replacedEventID}
  return apiAct('create-scheduled-notification', fields, replacedEventID && draft ? {last: draft} : draft)
}

export const deleteScheduledEvent = (eventID: string) => apiAct('delete-scheduled-event', {eventID}, null)

export const deleteAllScheduledPushNotifications = () => apiAct('delete-all-scheduled-notifications', {}, null)
