import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import {NoAnswer, Refused} from '#/core/outcomes'
import type {InboxEntry, UserNotification} from '#/core/records'
import {truncate} from '#/core/text'
import {apiPostAuthenticated} from './cloud'
import {fetchEntryOfChat, fetchUserNotificationByChat} from './inbox'
import {inApp} from './paths'
import {anytime, change, live, newKey, read} from './records'
import {serverTime} from './serverTime'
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
export const placeOf = (databaseAppID = getDatabaseAppID()) => ({
  databaseAppID,
  chats: `/apps/${databaseAppID}/chats/`,
  member: `/apps/${databaseAppID}/users/${getUserID()}/`,
})
type Place = ReturnType<typeof placeOf>

export const fetchChat = (chatID: string) => read<Chat>(chatAt(chatID))

export const checkIfChatExistsByID = async (chatID: string) => Boolean(await read(`${chatAt(chatID)}/members`))

export const [subscribeToChat, unsubscribeFromChat] = live<Chat, [chatID: string]>(chatAt)

/** The same for both, whoever begins. */
export const membersToDirectChatID = (uidA: string, uidB: string) => [uidA, uidB].sort().join('-')

export const isDirectChat = (chatID = '') => chatID.split('-').includes(getUserID() ?? '')

const hour = 3600_000

/**
 * Stores a message, together with what else changes in the chat. Nothing in a thread is ever replaced: the access rules
 * refuse a place that is taken, and of two messages sent in the same millisecond one takes the next. They also refuse
 * places of another day, so what waited that long for a connection is a message of now.
 */
async function addToThread(chat: string, message: string, time: Date, changes: Record<string, unknown>) {
  const sender = getUserID() ?? ''
  let entry: ChatThreadEntry = {message, sender, timestamp: time.toISOString()}
  for (let key = time.getTime(); ; key++) {
    try {
      return await anytime.merge(chat, {...changes, [`thread/${key}`]: entry})
    } catch (refusal) {
      const stored = await read<ChatThreadEntry>(`${chat}/thread/${key}`)
      // The line broke before the answer came, and the message was sent again.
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

/** Messages are stored at once. Who is told of them hears it in their order, so that the newest ends up in the inboxes. */
function tellInTurn(chat: string, stored: Promise<void>, tell: () => Promise<string>) {
  const turn = Promise.all([stored, turns.get(chat)]).then(tell)
  turns.set(chat, Promise.allSettled([turn, turns.get(chat)]))
  return turn
}

/**
 * Under which key a chat stands in the inboxes. Two who begin it at the same moment agree on one, or both would find it
 * there twice.
 */
async function sharedKey(chat: string, chatID: string, inbox: string) {
  const own = (await fetchUserNotificationByChat(chatID, inbox)) ?? newKey(inbox)
  const {snapshot} = await change<string>(`${chat}/userNotificationKey`, stored => (stored ? undefined : own))
  return snapshot.val() as string
}

type Answered = Partial<InboxEntry> | null

/** Both of two people find their chat without asking; all others get a new place. */
export const newChatID = ([first = '', second, ...others]: string[], entry?: Answered) =>
  entry || !second || others.length > 0 ? newKey(chatAt('')) : membersToDirectChatID(first, second)

/** Begins a chat, in answer to an inbox entry or without one, and gives its id. With the same id and time it tries again. */
export function createNewChat(
  memberUIDs: string[],
  message: string,
  entry?: Answered,
  title?: string,
  {chatID = newChatID(memberUIDs, entry), time = serverTime(), from = placeOf()} = {},
) {
  const chat = `${from.chats}${chatID}`
  // Member by member: the other one may be opening the same chat at this moment.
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

/** After the member has cleared the inbox there is a new entry, with the subject as its title. */
export function replyToChatThread(
  chatID: string,
  message: string,
  userNotificationKey?: string | null,
  subject?: string,
  {time = serverTime(), from = placeOf()} = {},
) {
  const chat = `${from.chats}${chatID}`
  const stored = addToThread(chat, message, time, {userNotificationKey: userNotificationKey || undefined})
  return tellInTurn(chat, stored, async () => {
    const key = userNotificationKey || (await sharedKey(chat, chatID, `${from.member}notifications/all`))
    return postChatMessage(chatID, message, key, subject, false, from)
  })
}

/** The writer's own inbox shows the latest message too, in the chat's entry and no other one's. */
async function keepInInbox(inbox: string, chatID: string, message: string, given?: string | null, title?: string) {
  const [known, proposed] = await Promise.all([
    fetchEntryOfChat(chatID, inbox),
    given ? read<UserNotification>(`${inbox}/${given}`) : null,
  ])
  // The client may not find an entry by its chat yet that became the chat's a moment ago.
  const isFree = given && (!proposed?.chat || proposed.chat === chatID)
  const key = known?.key ?? (isFree ? given : newKey(inbox))
  const stored = known ?? (isFree ? proposed : null)
  const latest = {body: truncate(message, 100), timestamp: serverTime().toISOString(), chat: chatID}
  if (stored || title) await anytime.merge(`${inbox}/${key}`, {...latest, title: stored?.title ? undefined : title})
}

/** Lets the server tell the others of a message that is in the chat. */
export async function postChatMessage(
  chatID: string,
  message: string,
  notificationKey?: string | null,
  subject?: string,
  overwriteTitle = false,
  {databaseAppID, member}: Place = placeOf(),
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
      // The message is stored, and the server also finds it by itself.
      if (!(error instanceof NoAnswer || error instanceof Refused)) throw error
    }),
  ])
  return chatID
}
