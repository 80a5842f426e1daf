import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import type {InboxEntry} from '#/core/records'
import {truncate} from '#/core/text'
import {apiPostUnread} from './cloud'
import {inApp, ofMember} from './paths'
import {live, merge, newKey, read} from './records'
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

/** Where a message goes and whom it concerns, taken at once: its writer may open another app while it is on its way. */
const here = () => ({databaseAppID: getDatabaseAppID(), chats: chatAt(''), member: ofMember()})
type Here = ReturnType<typeof here>

export const fetchChat = (chatID: string) => read<Chat>(chatAt(chatID))

export const checkIfChatExistsByID = async (chatID: string) => Boolean(await read(`${chatAt(chatID)}/members`))

export const [subscribeToChat, unsubscribeFromChat] = live<Chat, [chatID: string]>(chatAt)

/** The same for both, whoever begins. */
export const membersToDirectChatID = (uidA: string, uidB: string) => [uidA, uidB].sort().join('-')

/**
 * Stores a message, together with what else changes in the chat. Nothing in a thread is ever replaced: the access rules
 * refuse a place that is taken, and of two messages sent in the same millisecond one takes the next.
 */
async function addToThread(chat: string, message: string, changes: Record<string, unknown>) {
  const now = new Date()
  const sender = getUserID() ?? ''
  const entry: ChatThreadEntry = {message, sender, timestamp: now.toISOString()}
  for (let key = now.getTime(); ; key++) {
    try {
      return await merge(chat, {...changes, [`thread/${key}`]: entry})
    } catch (refusal) {
      const stored = await read<ChatThreadEntry>(`${chat}/thread/${key}`)
      if (!stored) throw refusal
      // The line broke before the answer came, and the message was sent again.
      if (stored.sender === sender && stored.message === message) return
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
  const place = here()
  const [first = '', second = ''] = memberUIDs
  const isDirect = !entry && memberUIDs.length === 2
  const chatID = isDirect ? membersToDirectChatID(first, second) : newKey(place.chats)

  // Member by member: the other one may be opening the same chat at this moment.
  const members = Object.fromEntries(memberUIDs.map(uid => [`members/${uid}`, true]))
  await addToThread(`${place.chats}${chatID}`, message, {
    ...members,
    notification: entry?.notificationDetails || entry?.key,
  })

  const inbox = `${place.member}notifications/all`
  const notificationKey = entry ? entry.key : newKey(inbox)
  const latest = entry ? {chat: chatID} : {body: message, chat: chatID, timestamp: new Date().toISOString(), title}
  if (notificationKey) await merge(`${inbox}/${notificationKey}`, latest)
  return postChatMessage(chatID, message, notificationKey, entry ? title : undefined, true, place)
}

/** The inbox entry is missing once the member has cleared the inbox; the others get the message all the same. */
export async function replyToChatThread(
  chatID: string,
  message: string,
  userNotificationKey?: string | null,
  subject?: string,
) {
  const place = here()
  await addToThread(`${place.chats}${chatID}`, message, {userNotificationKey: userNotificationKey || undefined})
  return postChatMessage(chatID, message, userNotificationKey, subject, false, place)
}

/** The writer's own inbox shows the latest message, in the chat's entry and no other one's. */
async function keepInInbox(entryAt: string, chatID: string, message: string, title?: string) {
  const stored = await read<InboxEntry>(entryAt)
  if (stored?.chat && stored.chat !== chatID) return
  const latest = {body: truncate(message, 100), timestamp: new Date().toISOString(), chat: chatID}
  if (stored || title) await merge(entryAt, stored ? latest : {...latest, title})
}

/** Lets the server tell the others of a message that is in the chat. */
export async function postChatMessage(
  chatID: string,
  message: string,
  notificationKey?: string | null,
  subject?: string,
  overwriteTitle = false,
  {databaseAppID, member}: Here = here(),
) {
  const [firstName, lastName] = await Promise.all([
    read<string>(`${member}firstName`),
    read<string>(`${member}lastName`),
  ])
  const sender = `${firstName ?? ''} ${lastName ?? ''}`
  await Promise.all([
    notificationKey && keepInInbox(`${member}notifications/all/${notificationKey}`, chatID, message, subject),
    apiPostUnread('post-chat-message', {
      title: subject ? `${sender} (Re: ${subject})` : sender,
      overwriteTitle,
      message,
      databaseAppID,
      chatID,
      notificationKey: notificationKey || undefined,
      appIsWithinVantilo: glob.appIsVantilolike,
    }),
  ])
  return chatID
}
