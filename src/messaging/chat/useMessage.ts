import type {NotificationDetails} from '#/data/inbox'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useWhen} from '#/ui/useWhen'
import type {ChatParams, useChat} from './useChat'

/** The message above the chat: the notification that was sent, or the inbox entry if there is no other record of it. */
export function useMessage(entry: ChatParams['notification'], {record}: ReturnType<typeof useChat>) {
  const hasNoChat = entry && (!entry.chat || record === null)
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
