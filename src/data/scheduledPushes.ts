import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import {apiPostAuthenticated, apiPostForApp} from './cloud'
import {live} from './records'
import {getUserID} from './signIn'

/** A message to many. Who writes one sends only the fields that matter to it. */
export type PushNotificationRequest = {
  title?: string | null
  body?: string | null
  url?: string | null
  /** Recipients may reply to the sender. */
  chatEnabled?: boolean
  /** `navName` of the screen that the message is about. */
  portalID?: string
  /** Everybody when missing. An empty list limits nothing. */
  audience?: {
    accountTypes?: string[]
    groups?: string[]
    users?: string[]
    invitationStatus?: 'all' | 'current' | 'invited'
  }
  /** The inbox gets it in any case. */
  deliveryMethod?: {pushNotification?: boolean; email?: boolean; textMessage?: boolean; phoneCall?: boolean}
}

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
