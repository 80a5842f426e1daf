import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import {NoResponseError, RefusedError} from '#/core/outcomes'
import type {InboxEntry, UserNotification} from '#/core/records'
import {truncate} from '#/core/text'
import {apiPostAuthenticated} from './cloud'
import {fetchEntryOfChat, fetchUserNotificationByChat} from './inbox'
import {inApp} from './paths'
import {anytime, live, newKey, read, transaction} from './records'
import {serverTime} from './serverTime'
import {getUserID} from './signIn'

export type ChatThreadEntry = {message: string; sender: string; timestamp: string}

export type Chat = {
  members?: Record<string, true>
  /** The notification that the chat replies to. */
  notification?: string
  /** Messages, keyed by the time at which they were sent, in ms. */
  thread?: Record<string, ChatThreadEntry>
  /** The inbox entry that the latest reply belongs to. */
  userNotificationKey?: string
}

const chatAt = (chatID: string) => inApp(`chats/${chatID}`)

/**
 * The paths that sending a message needs. They are computed at once, since the writer may open another app meanwhile.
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
 * keys of another day, so a message that was pending for that long gets the current time.
 */
async function addToThread(chat: string, message: string, time: Date, changes: Record<string, unknown>) {
  const sender = getUserID() ?? ''
  let entry: ChatThreadEntry = {message, sender, timestamp: time.toISOString()}
  for (let key = time.getTime(); ; key++) {
    try {
      return await anytime.merge(chat, {...changes, [`thread/${key}`]: entry})
    } catch (refusal) {
      const stored = await read<ChatThreadEntry>(`${chat}/thread/${key}`)
      // The message was stored, but the connection broke before the response, so it was sent again.
      if (stored?.sender === sender && stored.message === message) return
      if (stored) continue
      const now = serverTime()
      if (Math.abs(now.getTime() - key) < hour) throw refusal
      entry = {...entry, timestamp: now.toISOString()}
      key = now.getTime() - 1
    }
  }
}

const turns = new Map<string, Promise<unknown>>()

/**
 * Messages are stored at once, but recipients are notified in the order of sending, so that their inboxes show the
 * newest one.
 */
function tellInTurn(chat: string, stored: Promise<void>, tell: () => Promise<string>) {
  const turn = Promise.all([stored, turns.get(chat)]).then(tell)
  turns.set(chat, Promise.allSettled([turn, turns.get(chat)]))
  return turn
}

/**
 * The key under which the chat stands in all inboxes. If two people start the chat at the same moment, both must use
 * the same key, or both would find the chat there twice.
 */
async function sharedKey(chat: string, chatID: string, inbox: string) {
  const own = (await fetchUserNotificationByChat(chatID, inbox)) ?? newKey(inbox)
  const {snapshot} = await transaction<string>(`${chat}/userNotificationKey`, stored => (stored ? undefined : own))
  return snapshot.val() as string
}

type Answered = Partial<InboxEntry> | null

/** Two people always share one direct chat. All other chats get a new id. */
export const newChatID = ([first = '', second, ...others]: string[], entry?: Answered) =>
  entry || !second || others.length > 0 ? newKey(chatAt('')) : membersToDirectChatID(first, second)

/**
 * Starts a chat, optionally as a reply to an inbox entry, and returns its id. Calling this again with the same id and
 * time is a retry.
 */
export function createNewChat(
  memberUIDs: string[],
  message: string,
  entry?: Answered,
  title?: string,
  {chatID = newChatID(memberUIDs, entry), time = serverTime(), from = chatPaths()} = {},
) {
  const chat = `${from.chats}${chatID}`
  // One path per member: the other member may be opening the same chat right now.
  const members = Object.fromEntries(memberUIDs.map(uid => [`members/${uid}`, true]))
  const notification = entry?.notificationDetails || entry?.key

  return tellInTurn(chat, addToThread(chat, message, time, {...members, notification}), async () => {
    const inbox = `${from.member}notifications/all`
    const key = entry ? entry.key : await sharedKey(chat, chatID, inbox)
    const latest = entry ? {chat: chatID} : {body: message, chat: chatID, timestamp: time.toISOString(), title}
    const kept = key ? anytime.merge(`${inbox}/${key}`, latest) : undefined
    await Promise.all([kept, postChatMessage(chatID, message, key, entry ? title : undefined, true, from)])
    return chatID
  })
}

/** If the member has cleared the inbox, a new entry is created with `subject` as its title. */
export function replyToChatThread(
  chatID: string,
  message: string,
  userNotificationKey?: string | null,
  subject?: string,
  {time = serverTime(), from = chatPaths()} = {},
) {
  const chat = `${from.chats}${chatID}`
  const stored = addToThread(chat, message, time, {userNotificationKey: userNotificationKey || undefined})
  return tellInTurn(chat, stored, async () => {
    const key = userNotificationKey || (await sharedKey(chat, chatID, `${from.member}notifications/all`))
    return postChatMessage(chatID, message, key, subject, false, from)
  })
}

/** Also shows the latest message in the writer's own inbox, only in this chat's entry. */
async function keepInInbox(inbox: string, chatID: string, message: string, given?: string | null, title?: string) {
  const [known, proposed] = await Promise.all([
    fetchEntryOfChat(chatID, inbox),
    given ? read<UserNotification>(`${inbox}/${given}`) : null,
  ])
  // A query by chat may not find the entry yet if it became this chat's only a moment ago.
  const isFree = given && (!proposed?.chat || proposed.chat === chatID)
  const key = known?.key ?? (isFree ? given : newKey(inbox))
  const stored = known ?? (isFree ? proposed : null)
  const latest = {body: truncate(message, 100), timestamp: serverTime().toISOString(), chat: chatID}
  if (stored || title) await anytime.merge(`${inbox}/${key}`, {...latest, title: stored?.title ? undefined : title})
}

/** Makes the server notify the other members of a message that is stored in the chat. */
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
    keepInInbox(`${member}notifications/all`, chatID, message, notificationKey, subject),
    apiPostAuthenticated('post-chat-message', {
      title: subject ? `${sender} (Re: ${subject})` : sender,
      overwriteTitle,
      message,
      databaseAppID,
      chatID,
      notificationKey: notificationKey || undefined,
      appIsWithinVantilo: glob.appIsVantilolike,
    }).catch(error => {
      // The message is stored, and the server also notifies recipients by itself later.
      if (!(error instanceof NoResponseError || error instanceof RefusedError)) throw error
    }),
  ])
  return chatID
}
