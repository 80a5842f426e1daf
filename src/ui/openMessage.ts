import type {InboxEntry} from '#/core/records'
import type {Navigation, Routes} from '#/core/routes'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {openFeedOfMessage, openPortal} from './openPortal'

/** Whether a screen with these parameters shows the message. */
export function isMessageOnScreen(params: object | undefined, {key, chat, portalID}: InboxEntry) {
  const {notification, chatRecipient, navName}: Routes['notificationDetails'] & {navName?: string} = params ?? {}
  if (portalID) return navName === portalID
  if (notification?.key === key) return true
  const recipientID = chatRecipient?.uid
  const openChat = recipientID
    ? Database.membersToDirectChatID(Firebase.getUserID() ?? '', recipientID)
    : notification?.chat
  return chat !== undefined && openChat === chat
}

/**
 * Opens the screen that a message points to, or the message itself. If that screen is open already, goes back to it.
 */
export async function openMessage(entry: InboxEntry, navigation: Navigation) {
  const {key, portalID, notificationDetails} = entry
  // Messages without a `portalID` open in the screen `notificationDetails`, which marks them as read.
  if (portalID) Database.markUserNotificationAsOpened(key).catch(() => {})

  const {routes} = navigation.getState()
  const index = routes.map(({params}) => isMessageOnScreen(params, entry)).lastIndexOf(true)
  if (index >= 0) {
    const above = routes.length - 1 - index
    if (above > 0) navigation.pop(above)
    return
  }

  if (!portalID) return navigation.push('notificationDetails', {notification: entry})
  // Notifications from admins have the field `notificationDetails`. The other messages with a `portalID` are about a
  // post in a feed.
  const portal = await Database.getPortalMetadata(portalID).catch(() => null)
  // On a slow connection, the user may have gone to another screen or app meanwhile.
  const isStillHere = navigation.getState().routes.at(-1)?.key === routes.at(-1)?.key
  if (portal && isStillHere)
    (notificationDetails ? openPortal : openFeedOfMessage)(navigation, {...portal, navName: portalID})
}
