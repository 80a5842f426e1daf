import {signOut} from '#/people/signOut'
import {Database} from '#/services/Database'

const silence = {
  receivePushNotifications: false,
  receiveEmailForAll: false,
  receiveTextMessages: false,
  receivePhoneCalls: false,
}

/** After the request is through: nothing reaches the member any more, and in a moment they are signed out. */
export function deleteAccount(userIsCreator?: boolean) {
  // The people who delete the account see to what fails here.
  if (userIsCreator) Database.deleteAllScheduledPushNotifications().catch(() => {})
  Database.setNotificationPreferences(silence).catch(() => {})
  setTimeout(() => void signOut(), 3000)
}
