import {build} from '#build/build'
import {glob} from './glob'
import type {Navigation} from './routes'

/** Opens the chat with one of the platform's help contacts. The contact's name is shown only if `showsName` is set. */
export function startChatWithSuperAdmin(navigation: Navigation, showsName = false, isSecondContact = false) {
  // `glob` names the ids after the two help contacts. In development mode, all chats go to the first id.
  const uid = glob.appIsDevelopmentMode
    ? glob.jorekDulmerUserID
    : isSecondContact
      ? glob.tovianPelgrinUserID
      : glob.jorekDulmerUserID
  const {firstName, lastName} = build.helpContactNames[isSecondContact ? 'second' : 'first']
  const name = showsName
    ? {firstName, lastName: `${lastName} (App Help)`}
    : {firstName: 'App Help/Feedback', lastName: ''}
  navigation.push('notificationDetails', {chatRecipient: {...name, uid}})
}
