import {signOut} from '#/people/signOut'
import {Database} from '#/services/Database'

const silence = {
  receivePushNotifications: false,
  receiveEmailForAll: false,
  receiveTextMessages: false,
  receivePhoneCalls: false,
}

/**
 * Called once the request to delete the account was sent. Turns off all notifications, and signs the user out a moment
 * later.
 */
export function deleteAccount(userIsCreator?: boolean) {
  // Failures are ignored, since the account will be deleted by hand anyway.
  if (userIsCreator) Database.deleteAllScheduledPushNotifications().catch(() => {})
  Database.setNotificationPreferences(silence).catch(() => {})
  setTimeout(() => void signOut(), 3000)
}
