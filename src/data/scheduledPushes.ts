import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import type {PushNotificationRequest} from '#/core/records'
import {apiPostAuthenticated, apiPostForApp} from './cloud'
import {live} from './records'
import {getUserID} from './signIn'

const addressed = (request: PushNotificationRequest) => ({
  ...request,
  databaseAppID: getDatabaseAppID(),
  appIsWithinVantilo: glob.appIsVantilolike,
})

export const sendPushNotification = (request: PushNotificationRequest) =>
  apiPostAuthenticated('send-push-notification', addressed(request))

// Later, by the server

export type ScheduledEvent = {
  type?: string
  timestamp?: string
  notification?: PushNotificationRequest
  schedulerUserID?: string
}

export const [subscribeToScheduledEvents, unsubscribeFromScheduledEvents] = live<Record<string, ScheduledEvent>>(
  () => `/scheduledEvents/${getDatabaseAppID()}`,
)

export const schedulePushNotification = (
  request: PushNotificationRequest,
  timestamp: Date | string,
  schedulerUserID?: string | null,
) =>
  apiPostForApp('create-scheduled-notification', {
    timestamp,
    schedulerUserID: schedulerUserID || getUserID(),
    notification: addressed(request),
  })

export const deleteScheduledEvent = (eventID: string) => apiPostForApp('delete-scheduled-event', {eventID})

export const deleteAllScheduledPushNotifications = () => apiPostForApp('delete-all-scheduled-notifications')
