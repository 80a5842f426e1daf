import {glob} from './glob'
import type {Navigation} from './routes'

/** Opens the chat with one of the platform's help contacts, who go by their names only where that is asked for. */
export function startChatWithSuperAdmin(navigation: Navigation, named = false, second = false) {
  const uid = glob.appIsDevelopmentMode
    ? glob.jorekDulmerUserID
    : second
      ? glob.tovianPelgrinUserID
      : glob.jorekDulmerUserID
  const [firstName, lastName] = !named
    ? ['App Help/Feedback', '']
    : second
      ? ['Tovian', 'Pelgrin (App Help)']
      : ['Jorek', 'Dulmer (App Help)']
  navigation.push('notificationDetails', {chatRecipient: {firstName, lastName, uid}})
}
