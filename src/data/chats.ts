import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import {NoResponseError, RefusedError} from '#/core/outcomes'
import type {InboxEntry, UserNotification} from '#/core/records'
import {truncate} from '#/core/text'
import {apiPostAuthenticated} from './cloud'
import {fetchInboxEntryOfChat, fetchUserNotificationByChat} from './inbox'
import {inApp} from './paths'
import {anytime, live, newKey, read, transactionAcrossReconnects} from './records'
import {serverTime} from './serverTime'
import {getUserID} from './signIn'

export type ChatThreadEntry = {message: string; sender: string; timestamp: string}

export type Chat = {
  members?: Record<string, true>
  /** The notification that the chat replies to. */
  notification?: string
  /** Messages, keyed by the time at which they were sent, in ms. */
  thread?: Record<string, ChatThreadEntry>
  /**
   * The key of this chat's entry in its members' inboxes. If this key is taken in somebody's inbox, the entry there has
   * another one.
   */
  userNotificationKey?: string
}

const chatAt = (chatID: string) => inApp(`chats/${chatID}`)

/**
 * Paths for sending a message. They are computed before the first `await`, since the sender may open another app
 * meanwhile.
 */
export const chatPaths = (databaseAppID = getDatabaseAppID()) => ({
  databaseAppID,
  chats: `/apps/${databaseAppID}/chats/`,
  member: `/apps/${databaseAppID}/users/${getUserID()}/`,
})
type ChatPaths = ReturnType<typeof chatPaths>

export const fetchChat = (chatID: string) => read<Chat>(chatAt(chatID))

export const checkIfChatExistsByID = async (chatID: string) => Boolean(await read(`${chatAt(chatID)}/members`))

export const [subscribeToChat, unsubscribeFromChat] = live<Chat, [chatID: string]>(chatAt)

/** The same id for both members, whoever starts the chat. */
export const membersToDirectChatID = (uidA: string, uidB: string) => [uidA, uidB].sort().join('-')

export const isDirectChat = (chatID = '') => chatID.split('-').includes(getUserID() ?? '')

const hour = 3600_000

/**
 * Stores a message, together with other changes to the chat. Messages are never replaced: access rules refuse a key
 * that is taken. So if two messages are sent in the same millisecond, one takes the next key. The rules also refuse
 * times that are more than a day ago, so a message that was pending for that long gets the current time.
 */
async function addToThread(chatPath: string, message: string, time: Date, changes: Record<string, unknown>) {
  const sender = getUserID() ?? ''
  let entry: ChatThreadEntry = {message, sender, timestamp: time.toISOString()}
  for (let key = time.getTime(); ; key++) {
    try {
      return await anytime.merge(chatPath, {...changes, [`thread/${key}`]: entry})
    } catch (refusal) {
      const stored = await read<ChatThreadEntry>(`${chatPath}/thread/${key}`)
      // This message is already stored: it was sent again because the connection had broken before the response.
      if (stored?.sender === sender && stored.message === message) return
      if (stored) continue
      const now = serverTime()
      // The message isn't old, so it was refused for another reason.
      if (Math.abs(now.getTime() - key) < hour) throw refusal
      entry = {...entry, timestamp: now.toISOString()}
      // The loop adds 1.
      key = now.getTime() - 1
    }
  }
}

/** For each chat's path, a promise that resolves once the notifications of all earlier messages were sent or failed. */
const earlierNotifications = new Map<string, Promise<unknown>>()

/**
 * Notifies the recipients after the message is stored, and after the recipients of earlier messages have been notified.
 * So their inboxes show the newest message.
 */
function notifyInOrder(chatPath: string, storing: Promise<void>, notify: () => Promise<string>) {
  const notification = Promise.all([storing, earlierNotifications.get(chatPath)]).then(notify)
  earlierNotifications.set(chatPath, Promise.allSettled([notification, earlierNotifications.get(chatPath)]))
  return notification
}

/**
 * Returns the chat's `userNotificationKey`, and creates it if there is none. If two people start the chat at the same
 * moment, the transaction makes both use the same key. Otherwise both would see the chat twice in their inboxes.
 */
async function sharedInboxKey(chatPath: string, chatID: string, inboxPath: string) {
  // `fetchUserNotificationByChat` returns the key of the chat's entry in the member's own inbox.
  const newInboxKey = (await fetchUserNotificationByChat(chatID, inboxPath)) ?? newKey(inboxPath)
  const {snapshot} = await transactionAcrossReconnects<string>(`${chatPath}/userNotificationKey`, stored =>
    stored ? undefined : newInboxKey,
  )
  return snapshot.val() as string
}

type RepliedEntry = Partial<InboxEntry> | null

/**
 * Returns the id for a new chat. Two people always share one direct chat. Groups and replies to a notification get a
 * new id.
 */
export const newChatID = ([first = '', second, ...others]: string[], entry?: RepliedEntry) =>
  entry || !second || others.length > 0 ? newKey(chatAt('')) : membersToDirectChatID(first, second)

/**
 * Starts a chat, optionally as a reply to an inbox entry, and returns its id. Calling this again with the same id and
 * time is a retry.
 */
export function createNewChat(
  memberUIDs: string[],
  message: string,
  entry?: RepliedEntry,
  title?: string,
  {chatID = newChatID(memberUIDs, entry), time = serverTime(), paths = chatPaths()} = {},
) {
  const chatPath = `${paths.chats}${chatID}`
  // Adds each member at a path of its own. If the other person starts the same chat at the same moment, access rules
  // would refuse to replace the whole map.
  const members = Object.fromEntries(memberUIDs.map(uid => [`members/${uid}`, true]))
  // The notification's id. In older inbox entries, it is the key.
  const notification = entry?.notificationDetails || entry?.key

  return notifyInOrder(chatPath, addToThread(chatPath, message, time, {...members, notification}), async () => {
    const inboxPath = `${paths.member}notifications/all`
    const key = entry ? entry.key : await sharedInboxKey(chatPath, chatID, inboxPath)
    const entryChanges = entry ? {chat: chatID} : {body: message, chat: chatID, timestamp: time.toISOString(), title}
    const inboxUpdate = key ? anytime.merge(`${inboxPath}/${key}`, entryChanges) : undefined
    await Promise.all([inboxUpdate, postChatMessage(chatID, message, key, entry ? title : undefined, true, paths)])
    return chatID
  })
}

/**
 * Adds a message to a chat. If the sender has cleared their inbox, a new entry is created there with `subject` as its
 * title.
 */
export function replyToChatThread(
  chatID: string,
  message: string,
  userNotificationKey?: string | null,
  subject?: string,
  {time = serverTime(), paths = chatPaths()} = {},
) {
  const chatPath = `${paths.chats}${chatID}`
  const storing = addToThread(chatPath, message, time, {userNotificationKey: userNotificationKey || undefined})
  return notifyInOrder(chatPath, storing, async () => {
    const key = userNotificationKey || (await sharedInboxKey(chatPath, chatID, `${paths.member}notifications/all`))
    return postChatMessage(chatID, message, key, subject, false, paths)
  })
}

/**
 * Shows the latest message in the sender's own inbox. `proposedKey` may belong to the entry of another chat, which must
 * not be overwritten.
 */
async function updateOwnInbox(
  inboxPath: string,
  chatID: string,
  message: string,
  proposedKey?: string | null,
  title?: string,
) {
  const [entryOfChat, proposedEntry] = await Promise.all([
    fetchInboxEntryOfChat(chatID, inboxPath),
    proposedKey ? read<UserNotification>(`${inboxPath}/${proposedKey}`) : null,
  ])
  // If an entry was assigned to this chat only a moment ago, the query by chat may still miss it.
  const canUseProposed = proposedKey && (!proposedEntry?.chat || proposedEntry.chat === chatID)
  const key = entryOfChat?.key ?? (canUseProposed ? proposedKey : newKey(inboxPath))
  const stored = entryOfChat ?? (canUseProposed ? proposedEntry : null)
  const changes = {body: truncate(message, 100), timestamp: serverTime().toISOString(), chat: chatID}
  if (stored || title)
    await anytime.merge(`${inboxPath}/${key}`, {...changes, title: stored?.title ? undefined : title})
}

/** Notifies the other members of a message that is stored in the chat, and shows it in the sender's own inbox. */
export async function postChatMessage(
  chatID: string,
  message: string,
  notificationKey?: string | null,
  subject?: string,
  overwriteTitle = false,
  {databaseAppID, member}: ChatPaths = chatPaths(),
) {
  const [firstName, lastName] = await Promise.all([
    read<string>(`${member}firstName`),
    read<string>(`${member}lastName`),
  ])
  const sender = `${firstName ?? ''} ${lastName ?? ''}`
  await Promise.all([
    updateOwnInbox(`${member}notifications/all`, chatID, message, notificationKey, subject),
    apiPostAuthenticated('post-chat-message', {
      title: subject ? `${sender} (Re: ${subject})` : sender,
      overwriteTitle,
      message,
      databaseAppID,
      chatID,
      notificationKey: notificationKey || undefined,
      // Whether this build contains many apps, among which people choose.
      appIsWithinVantilo: glob.appIsVantilolike,
    }).catch(error => {
      // The message is stored, so this error does no harm: the server also notifies the recipients by itself later.
      if (!(error instanceof NoResponseError || error instanceof RefusedError)) throw error
    }),
  ])
  return chatID
}
