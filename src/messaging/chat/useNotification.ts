import type {NotificationDetails} from '#/data/inbox'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useWhen} from '#/ui/useWhen'
import type {ChatParams, useChat} from './useChat'

/**
 * Loads the notification that the chat replies to, which the screen shows above the chat. The returned `value` is:
 * - the record of the notification
 * - the inbox entry, if the notification has no record and nobody has replied yet
 * - otherwise undefined, for example while loading
 */
export function useNotification(entry: ChatParams['notification'], {record}: ReturnType<typeof useChat>) {
  const hasNoChat = entry && (!entry.chat || record === null)
  // In older inbox entries, the key is the notification's id.
  const id = record?.notification ?? (hasNoChat ? entry.notificationDetails || entry.key : undefined)
  const {value: details, ...reading} = useRead(
    async () => (id === undefined ? null : Database.fetchNotificationDetails(id)),
    [id],
  )

  useWhen(Boolean(details), () =>
    Analytics.logEvent('view_notificationDetails', {...details, audience: JSON.stringify(details?.audience)}),
  )

  const value: NotificationDetails | undefined = details ?? (details === null && hasNoChat ? entry : undefined)
  return {...reading, value}
}
