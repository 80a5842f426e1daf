import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import type {PushNotificationRequest} from '#/core/records'
import {apiAct} from './cloud'
import {live, read} from './records'
import {getUserID} from './signIn'

const withAppFields = (request: PushNotificationRequest) => ({
  ...request,
  databaseAppID: getDatabaseAppID(),
  // Whether this build contains many apps, among which people choose.
  appIsWithinVantilo: glob.appIsVantilolike,
})

/** Sends a notification now. `replacedEventID` is the id of the scheduled notification that it replaces, if any. */
export const sendPushNotification = (
  request: PushNotificationRequest,
  replacedEventID: string | undefined,
  draftName: string,
) => apiAct('send-push-notification', {...withAppFields(request), replacedEventID}, draftName)

// Scheduled notifications, sent by the server

export type ScheduledEvent = {
  type?: string
  timestamp?: string
  notification?: PushNotificationRequest
  schedulerUserID?: string
  /** Why the server couldn't send the notification at its time. */
  failure?: string
  /** Id of the earlier version that this one replaced. */
  replaces?: string
}

const scheduledPath = () => `/scheduledEvents/${getDatabaseAppID()}`

export const [subscribeToScheduledEvents, unsubscribeFromScheduledEvents] =
  live<Record<string, ScheduledEvent>>(scheduledPath)

export const isStillScheduled = async (eventID: string) => Boolean(await read(`${scheduledPath()}/${eventID}`))

/** Schedules a notification. If the same event is changed several times, the last change wins. */
export function schedulePushNotification(
  request: PushNotificationRequest,
  timestamp: Date | string,
  schedulerUserID: string | null,
  replacedEventID: string | undefined,
  draftName: string | null,
) {
  const notification = withAppFields(request)
  const fields = {timestamp, schedulerUserID: schedulerUserID || getUserID(), notification, replacedEventID}
  return apiAct('create-scheduled-notification', fields, replacedEventID && draftName ? {last: draftName} : draftName)
}

export const deleteScheduledEvent = (eventID: string) => apiAct('delete-scheduled-event', {eventID}, null)

export const deleteAllScheduledPushNotifications = () => apiAct('delete-all-scheduled-notifications', {}, null)
