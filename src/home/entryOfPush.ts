import {getDatabaseAppID} from '#/core/currentApp'
import type {InboxEntry, PushSubject} from '#/core/records'
import {truncate} from '#/core/text'
import type {Push} from '#/device/push'

/** The message that a push of this app tells of. */
export function entryOfPush(entries: InboxEntry[], {title, body, data}: Push['request']['content']) {
  const {databaseAppID, chat, entry: key}: Partial<PushSubject> = data ?? {}
  if (databaseAppID && databaseAppID !== getDatabaseAppID()) return
  if (chat) return entries.find(entry => entry.chat === chat)
  if (key) return entries.find(entry => entry.key === key || entry.notificationDetails === key)
  // Older pushes have only title and text. The inbox shortens the text, and a chat keeps the title of its first
  // message.
  const fitting = entries.filter(
    entry =>
      (entry.chat || entry.title === title) && [body ?? '', truncate(body ?? '', 100)].includes(entry.body ?? ''),
  )
  // Several messages may say the same: then none is sure to be the right one.
  return fitting.length === 1 ? fitting[0] : undefined
}
