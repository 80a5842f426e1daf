import {useMemo, useState, useSyncExternalStore} from 'react'
import {fullName} from '#/core/names'
import type {UserNotification} from '#/core/records'
import type {Routes} from '#/core/routes'
import {haptics} from '#/device/haptics'
import {useIsForeground} from '#/device/useIsForeground'
import {alertIfRemoved} from '#/people/alertIfRemoved'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {useLive} from '#/ui/reading'
import {useToday} from '#/ui/useToday'
import {useWhen} from '#/ui/useWhen'
import {type ChatMessage, messagesOf, subjectOf} from './thread'

export type ChatParams = NonNullable<Routes['notificationDetails']>

/** The chat of an inbox entry, or with another member. It is created with its first message. */
export function useChat({notification: entry, chatRecipient}: ChatParams) {
  const uid = Firebase.getUserID() ?? ''
  const [id, setID] = useState(
    () => entry?.chat ?? (chatRecipient?.uid && Database.membersToDirectChatID(uid, chatRecipient.uid)),
  )
  const outgoing = useSyncExternalStore(Database.listenToOutgoing, () => Database.outgoingMessagesOf(id))
  const live = useLive(show => (id ? Database.subscribeToChat(id, show) : undefined), [id])
  const record = id ? live.value : null
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: headings like "Yesterday" change with `today`.
  const messages = useMemo(() => messagesOf(record?.thread, outgoing, uid), [record, outgoing, uid, today])
  /** Whether the chat is stored, or will be: `begins` marks the message that creates it. */
  const exists = Boolean(record) || outgoing.some(({begins, hasFailed}) => begins && !hasFailed)

  const key = entry?.key
  /** The current entry of this chat or message in the member's inbox. `entry` is how it was when this screen opened. */
  const inboxEntry = useLive<(UserNotification & {key?: string}) | null>(
    show => {
      if (id) return Database.subscribeToInboxEntryOfChat(id, show)
      return key ? Database.subscribeToUserNotification(key, show) : undefined
    },
    [id, key],
  )
  // The member may have started the chat on another device, or here just before this screen opened.
  const replyChatID = useSyncExternalStore(Database.listenToOutgoing, () => Database.chatOfOutgoingReply(key))
  useWhen(id ? undefined : (inboxEntry.value?.chat ?? replyChatID), setID)

  useWhen(record, () => haptics.light())

  useWhen(record !== undefined, () => {
    if (!entry || entry.chat) Analytics.logEvent('view_chat', record || entry ? {chatID: id} : {newChat: true})
  })

  const isForeground = useIsForeground()
  const unreadKey = isForeground && inboxEntry.value?.unopened ? (inboxEntry.value.key ?? key) : undefined
  useWhen(unreadKey, key => Database.markUserNotificationAsOpened(key).catch(() => {}))

  function send(text: string, recipientID = '', time = Database.serverTime()) {
    const begins = !exists
    const members = [uid, recipientID]
    const chatID = id ?? Database.newChatID(members, entry)
    setID(chatID)
    Analytics.logEvent('touch_chat_sendMessage', begins ? {newChat: true} : {chatID})

    const subject = chatRecipient ? fullName(chatRecipient) : subjectOf(entry?.title)
    const userNotificationKey = entry?.key ?? record?.userNotificationKey
    const repliedEntry = entry && {key: entry.key, notificationDetails: entry.notificationDetails}
    const appID = School.getDatabaseAppID()
    const message = {entry: repliedEntry, chatID, text, begins, members, time, userNotificationKey, subject}
    void Database.sendChatMessage(message).then(isSent => {
      if (isSent && begins) Analytics.logEvent('touch_chat_createdNewChat', {chatID})
      // Sending fails if the member was removed from the app. Staff may write without being members. `alertIfRemoved`
      // checks the current app, and the user may have opened another one meanwhile.
      if (!isSent && !Database.userIsSuperAdmin() && School.getDatabaseAppID() === appID) void alertIfRemoved()
    })
  }

  /**
   * Sends a failed message again. If only notifying the recipients has failed, the message is already stored. It keeps
   * its time in this case: the time identifies the stored message, so no second one is added.
   */
  function sendAgain({failedMessage, isStored}: ChatMessage, recipientID?: string) {
    if (!failedMessage) return
    Database.discardMessage(failedMessage)
    send(failedMessage.text, recipientID, isStored ? failedMessage.time : undefined)
  }

  /**
   * Key of the saved draft:
   * - for direct chats the id of the chat, since they can also be opened without an inbox entry;
   * - for others the key of the inbox entry, which exists before the chat does.
   */
  const draftKey = Database.isDirectChat(id) ? id : key

  return {
    ...live,
    isLoading: Boolean(id) && live.isLoading,
    record,
    messages,
    exists,
    draftKey,
    send,
    sendAgain,
  }
}
