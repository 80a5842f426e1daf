import {platform} from '../../builds/settings.ts'
import type {Json} from '../records.ts'
import {isMap, maybeTextIn, stringsIn} from './body.ts'
import {safeName} from './emails.ts'
import {appNamesOf, memberOf, type SignedInCall} from './privileges.ts'

/**
 * A welcome message for somebody who has just created an app. The creator's device requests the message. Its sender is
 * the help contact, one of the platform's staff. Any member can send this request, so the text is fixed, and the
 * message goes only to the caller. Each message is sent once per member and app. If it is requested again,
 * `notification` is null.
 *
 * Returns null if the request isn't for a welcome message.
 */
export function welcomeMessageOnce(call: SignedInCall, request: {[field: string]: Json}) {
  const {records, caller, appID} = call
  const title = maybeTextIn({body: request}, 'title') ?? ''
  const message = platform.creatorLetters.find(each => each.title === title)
  const {audience} = request
  const isToOneself = isMap(audience) && Array.isArray(audience.users) && audience.users.join() === caller.uid
  if (!message || !isToOneself) return null

  const path = `/creatorLetters/${appID}/${caller.uid}`
  const sentTitles = stringsIn(records.get(path))
  if (sentTitles.includes(title)) return {notification: null}
  records.update({[path]: [...sentTitles, title]})
  return {
    timestamp: new Date(call.now().getTime() + message.delay).toISOString(),
    notification: {
      databaseAppID: appID,
      // Whether the request comes from a build with many apps.
      appIsWithinVantilo: request.appIsWithinVantilo === true,
      title,
      body: message.body(
        safeName(memberOf(records, appID, caller.uid)?.firstName || 'there'),
        safeName(appNamesOf(records, appID).full || 'your organization'),
      ),
      chatEnabled: message.chatEnabled,
      ...(message.leadsToTutorials && {url: platform.tutorialsURL}),
      audience: {users: [caller.uid]},
    },
  }
}
