import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import type {PushNotificationRequest} from '#/core/records'
import {apiAct, apiActForApp, apiPostForApp} from './cloud'
import {live} from './records'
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

export const [subscribeToScheduledEvents, unsubscribeFromScheduledEvents] = live<Record<string, ScheduledEvent>>(
  () => `/scheduledEvents/${getDatabaseAppID()}`,
)

export const schedulePushNotification = (
  request: PushNotificationRequest,
  timestamp: Date | string,
  schedulerUserID: string | null,
  replacedEventID: string | undefined,
  draft: string | null,
) =>
  apiActForApp(
    'create-scheduled-notification',
    {timestamp, schedulerUserID: schedulerUserID || getUserID(), notification: addressed(request), replacedEventID},
    draft,
  )

export const deleteScheduledEvent = (eventID: string) => apiPostForApp('delete-scheduled-event', {eventID})

export const deleteAllScheduledPushNotifications = () => apiPostForApp('delete-all-scheduled-notifications')
