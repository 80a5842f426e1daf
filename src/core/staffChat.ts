import {build} from '#build/build'
import {glob} from './glob'
import type {Navigation} from './routes'

/** Opens the chat with one of the platform's help contacts. The contact's name is shown only if `named` is set. */
export function startChatWithSuperAdmin(navigation: Navigation, named = false, second = false) {
  const uid = glob.appIsDevelopmentMode
    ? glob.jorekDulmerUserID
    : second
      ? glob.tovianPelgrinUserID
      : glob.jorekDulmerUserID
  const {firstName, lastName} = build.helpContactNames[second ? 'second' : 'first']
  const name = named ? {firstName, lastName: `${lastName} (App Help)`} : {firstName: 'App Help/Feedback', lastName: ''}
  navigation.push('notificationDetails', {chatRecipient: {...name, uid}})
}
