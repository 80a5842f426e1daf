import {getDatabaseAppID} from '#/core/currentApp'
import type {InboxEntry, PushData} from '#/core/records'
import {truncate} from '#/core/text'
import type {Push} from '#/device/push'

/** Finds the inbox entry of a push notification. Returns undefined if the notification is from another app. */
export function entryOfPush(entries: InboxEntry[], {title, body, data}: Push['request']['content']) {
  const {databaseAppID, chat, entry: key}: Partial<PushData> = data ?? {}
  if (databaseAppID && databaseAppID !== getDatabaseAppID()) return
  if (chat) return entries.find(entry => entry.chat === chat)
  // `notificationDetails` is the id of the admin's notification that the entry shows.
  if (key) return entries.find(entry => entry.key === key || entry.notificationDetails === key)
  // Older notifications contain only a title and a text. In the inbox, the text is truncated, and a chat keeps the
  // title of its first message.
  const matches = entries.filter(
    entry =>
      (entry.chat || entry.title === title) && [body ?? '', truncate(body ?? '', 100)].includes(entry.body ?? ''),
  )
  // If several messages match, opening one of them would be a guess.
  return matches.length === 1 ? matches[0] : undefined
}
