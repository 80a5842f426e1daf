import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import type {InboxEntry} from '#/core/records'
import {truncate} from '#/core/text'
import {apiPostUnread} from './cloud'
import {inApp, ofMember} from './paths'
import {change, live, merge, newKey, read} from './records'
import {getUserID} from './signIn'

export type ChatThreadEntry = {message: string; sender: string; timestamp: string}

export type Chat = {
  members?: Record<string, true>
  /** The notification that the chat answers. */
  notification?: string
  /** Keyed by the millisecond in which a message was sent. */
  thread?: Record<string, ChatThreadEntry>
  /** The inbox entry that the latest reply belongs to. */
  userNotificationKey?: string
}

const chatAt = (chatID: string) => inApp(`chats/${chatID}`)

export const fetchChat = (chatID: string) => read<Chat>(chatAt(chatID))

export const checkIfChatExistsByID = async (chatID: string) => Boolean(await read(`${chatAt(chatID)}/members`))

export const [subscribeToChat, unsubscribeFromChat] = live<Chat, [chatID: string]>(chatAt)

/** The same for both, whoever begins. */
export const membersToDirectChatID = (uidA: string, uidB: string) => [uidA, uidB].sort().join('-')

const lineBroke = (error: unknown) => error instanceof Error && 'code' in error && error.code === 'DISCONNECT'

/** Of two messages sent in the same millisecond, the later one to arrive takes the next that is free. */
async function addToThread(chatID: string, message: string) {
  const now = new Date()
  const entry: ChatThreadEntry = {message, sender: getUserID() ?? '', timestamp: now.toISOString()}
  const isMine = (stored: ChatThreadEntry) => stored.sender === entry.sender && stored.message === message
  const thread = `${chatAt(chatID)}/thread`
  for (let key = now.getTime(); ; ) {
    try {
      const stored = await change<ChatThreadEntry>(`${thread}/${key}`, taken =>
        taken && !isMine(taken) ? undefined : entry,
      )
      if (stored.committed) return
      key++
    } catch (error) {
      // Whether it arrived before the line broke is seen by trying the same place again.
      if (!lineBroke(error)) throw error
    }
  }
}

/** Begins a chat, in answer to an inbox entry or without one, and gives its id. */
export async function createNewChat(
  memberUIDs: string[],
  message: string,
  entry?: Partial<InboxEntry> | null,
  title?: string,
) {
  const [first = '', second = ''] = memberUIDs
  const isDirect = !entry && memberUIDs.length === 2
  const chatID = isDirect ? membersToDirectChatID(first, second) : newKey(inApp('chats'))
  const notificationKey = entry ? entry.key : newKey(ofMember('notifications/all'))

  // Field by field: the other member may be opening the same chat at this moment.
  await merge(chatAt(chatID), {
    ...Object.fromEntries(memberUIDs.map(uid => [`members/${uid}`, true])),
    notification: entry?.notificationDetails || entry?.key,
  })
  const own = entry ? {chat: chatID} : {body: message, chat: chatID, timestamp: new Date().toISOString(), title}
  await Promise.all([
    addToThread(chatID, message),
    notificationKey && merge(ofMember(`notifications/all/${notificationKey}`), own),
  ])
  return postChatMessage(chatID, message, notificationKey, entry ? title : undefined, true)
}

/** The inbox entry is missing once the member has cleared the inbox; the others get the message all the same. */
export async function replyToChatThread(
  chatID: string,
  message: string,
  userNotificationKey?: string | null,
  subject?: string,
) {
  await Promise.all([addToThread(chatID, message), userNotificationKey && merge(chatAt(chatID), {userNotificationKey})])
  return postChatMessage(chatID, message, userNotificationKey, subject)
}

/** Lets the server tell the others of a message that is in the chat. */
export async function postChatMessage(
  chatID: string,
  message: string,
  notificationKey?: string | null,
  subject?: string,
  overwriteTitle = false,
) {
  const [firstName, lastName] = await Promise.all([
    read<string>(ofMember('firstName')),
    read<string>(ofMember('lastName')),
  ])
  const sender = `${firstName ?? ''} ${lastName ?? ''}`
  const latest = {body: truncate(message, 100), timestamp: new Date().toISOString(), chat: chatID}
  await Promise.all([
    notificationKey && merge(ofMember(`notifications/all/${notificationKey}`), latest),
    apiPostUnread('post-chat-message', {
      title: subject ? `${sender} (Re: ${subject})` : sender,
      overwriteTitle,
      message,
      databaseAppID: getDatabaseAppID(),
      chatID,
      notificationKey: notificationKey || undefined,
      appIsWithinVantilo: glob.appIsVantilolike,
    }),
  ])
  return chatID
}
