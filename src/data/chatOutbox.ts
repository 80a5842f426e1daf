import {getDatabaseAppID} from '#/core/currentApp'
import {withCrossTabLock} from '#/device/withCrossTabLock'
import {chatPaths, createNewChat, replyToChatThread} from './chats'
import {pendingStore} from './pendingStore'
import {serverTime} from './serverTime'
import {getUserID} from './signIn'

/** A chat message with everything that is needed to send it. */
type NewMessage = {
  chatID: string
  text: string
  /** Whether the message starts the chat with these members. */
  begins: boolean
  members: string[]
  time: Date
  /** The inbox entry that the message replies to. */
  entry?: {key?: string; notificationDetails?: string}
  /** Key of the inbox entry that shows the chat. Not needed if the message starts the chat. */
  userNotificationKey?: string
  subject?: string
}

export type OutgoingMessage = NewMessage & {
  uid: string
  databaseAppID: string
  hasFailed?: boolean
  isSent?: boolean
}

/** Always the same array, since `useSyncExternalStore` renders again if it gets a new one. */
const noMessages: OutgoingMessage[] = []
/** By chat: messages that are being sent, that were sent since the app started, or that failed. */
const messages = new Map<string, OutgoingMessage[]>()
const listeners = new Set<() => void>()

const isSame = (a: OutgoingMessage, b: OutgoingMessage) => a.chatID === b.chatID && Number(a.time) === Number(b.time)
const chatOf = ({databaseAppID, chatID}: Pick<OutgoingMessage, 'databaseAppID' | 'chatID'>) =>
  `${databaseAppID} ${chatID}`
const messagesIn = (chat: string) => messages.get(chat) ?? noMessages

export const outgoingMessagesOf = (chatID = '') => messagesIn(chatOf({databaseAppID: getDatabaseAppID(), chatID}))

/**
 * The chat that a message in the outbox starts as a reply to this inbox entry. The entry names it once it is stored.
 */
export const chatOfOutgoingReply = (entryKey = '') =>
  [...messages.values()]
    .flat()
    .find(
      ({uid, databaseAppID, begins, entry}) =>
        begins && entry?.key === entryKey && uid === getUserID() && databaseAppID === getDatabaseAppID(),
    )?.chatID

export function listenToOutgoing(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** Adds a message, replaces it, or removes it if there is no replacement. */
function replaceMessage(message: OutgoingMessage, ...replacements: OutgoingMessage[]) {
  const chat = chatOf(message)
  messages.set(chat, [...messagesIn(chat).filter(other => !isSame(other, message)), ...replacements])
  for (const listener of [...listeners]) listener()
}

// Unsent messages are also stored on the device: the app may be closed before the connection returns.

const store = pendingStore<OutgoingMessage>('chatLines', ({chatID, text, time}) => chatID && text && time)
const storageKeyOf = ({databaseAppID, chatID, time}: OutgoingMessage) =>
  store.keyFor(`${Number(time)} ${databaseAppID} ${chatID}`)

const ageOf = ({time}: OutgoingMessage) => serverTime().getTime() - time.getTime()
const hour = 3600_000

async function deliver(message: OutgoingMessage) {
  const {chatID, text, begins, members, time, entry, userNotificationKey, subject} = message
  const paths = chatPaths(message.databaseAppID)
  replaceMessage(message, message)
  try {
    await (begins
      ? createNewChat(members, text, entry, subject, {chatID, time, paths})
      : replyToChatThread(chatID, text, userNotificationKey, subject, {time, paths}))
    // The chat shows stored messages and those in this outbox. It recognises a message that is in both by its time. But
    // a message that was pending for over an hour may have been stored with a new time. The chat would show it twice,
    // so it is removed from the outbox.
    if (ageOf(message) > hour) replaceMessage(message)
    else replaceMessage(message, {...message, isSent: true})
    return true
  } catch {
    replaceMessage(message, {...message, hasFailed: true})
    return false
  }
}

/** Sends a stored message, unless another tab has sent it first. */
const deliverOnce = (message: OutgoingMessage) =>
  withCrossTabLock(storageKeyOf(message), async () => {
    if (!(await store.load(storageKeyOf(message)))) return replaceMessage(message)
    await deliver(message)
    // Removes the message even if it failed again, since each message is retried only once.
    await store.remove(storageKeyOf(message))
  })

/**
 * Sends a message and returns whether that succeeded. A failed message is retried once, at the next start of the app.
 */
export async function sendChatMessage(newMessage: NewMessage) {
  const message: OutgoingMessage = {...newMessage, uid: getUserID() ?? '', databaseAppID: getDatabaseAppID()}
  const storageKey = storageKeyOf(message)
  replaceMessage(message, message)
  return withCrossTabLock(storageKey, async () => {
    await store.save(storageKey, message).catch(() => {})
    const isSent = await deliver(message)
    if (isSent) await store.remove(storageKey)
    return isSent
  })
}

/** Removes a failed message when its sender sends it again. */
export function discardMessage(message: OutgoingMessage) {
  replaceMessage(message)
  void store.remove(storageKeyOf(message))
}

/**
 * Sends messages that an earlier run of the app couldn't send. Messages from more than half a day ago are only shown as
 * failed, so that the sender decides whether to send them.
 */
export async function flushChatOutbox() {
  for (const [, item] of await store.loadAll()) {
    const message = {...item, time: new Date(item.time)}
    if (messagesIn(chatOf(message)).some(other => isSame(other, message))) continue
    if (ageOf(message) > 12 * hour) replaceMessage(message, {...message, hasFailed: true})
    else void deliverOnce(message)
  }
}

/** Whether this user has unsent messages on this device. */
export const hasUnsentMessages = async () => (await store.loadAll()).length > 0
