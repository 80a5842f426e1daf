import {signOut} from '#/people/signOut'
import {Database} from '#/services/Database'

const noNotifications = {
  receivePushNotifications: false,
  receiveEmailForAll: false,
  receiveTextMessages: false,
  receivePhoneCalls: false,
}

/**
 * Turns off all notifications from the open app, and signs the user out after three seconds, in which they can read the
 * confirmation. Staff receive the user's request, and delete the account itself later.
 */
export function stopNotificationsAndSignOut(userIsCreator?: boolean) {
  // Failures are ignored, since the account will be deleted anyway.
  if (userIsCreator) Database.deleteAllScheduledPushNotifications().catch(() => {})
  Database.setNotificationPreferences(noNotifications).catch(() => {})
  setTimeout(() => void signOut(), 3000)
}
