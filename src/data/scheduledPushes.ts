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

/** In place of a scheduled one, where its event is given. */
export const sendPushNotification = (
  request: PushNotificationRequest,
  replacedEventID: string | undefined,
  draft: string,
) => apiAct('send-push-notification', {...addressed(request), replacedEventID}, draft)

// Later, by the server

export type ScheduledEvent = {
  type?: string
  timestamp?: string
  notification?: PushNotificationRequest
  schedulerUserID?: string
  /** Why the server couldn't send it when its time came. */
  failure?: string
  /** The earlier version, which this one took the place of. */
  replaces?: string
}

const scheduled = () => `/scheduledEvents/${getDatabaseAppID()}`

export const [subscribeToScheduledEvents, unsubscribeFromScheduledEvents] =
  live<Record<string, ScheduledEvent>>(scheduled)

export const isStillScheduled = async (eventID: string) => Boolean(await read(`${scheduled()}/${eventID}`))

/** Of several changes to the same event, the last one counts. */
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
