import type {AccountType, UserNotification} from '#/core/records'
import type {Chat, ChatThreadEntry} from '#/data/chats'
import {processEach, roundRobin} from '../backgroundJobs.ts'
import {type Changes, type Records, RefusedError, read, readAll} from '../records.ts'
import {idIn, isID, isMap, maybeIDIn, maybeTextIn, textIn} from './body.ts'
import type {Endpoints, ServerContext} from './contract.ts'
import {emailBody, senderName} from './emails.ts'
import {emailOf, inboxPath, isMemberOrStaff, sendPush, truncate} from './inbox.ts'
import {mayAnswer} from './notifications.ts'
import {canEditScreens, hasPrivilege, isStaff, memberOf, mustBeMemberOrStaff} from './privileges.ts'
import {countEmailIfWithinLimit} from './rateLimits.ts'

/**
 * The part of a title that names its subject. It follows the sender's name, like " (Re: The trip)" in "Nora Whitfield
 * (Re: The trip)".
 */
function subjectIn(title = '') {
  const start = title.indexOf(' (Re: ')
  return start < 0 ? '' : truncate(title.slice(start), 100)
}

/** Whether this is a direct chat of a member. Its id consists of both members' ids. */
const isDirectChatOf = (uid: string, chatID: string) => chatID.split('-').includes(uid)

/**
 * Whether this content contains a chat button that leads to this person. A recipient like "{{teacher}}" comes from a
 * spreadsheet, which isn't read here, so such a button counts for everybody.
 */
const hasChatButtonTo = (uid: string, content: unknown): boolean =>
  isMap(content) && content.type === 'button_chat'
    ? content.recipient === uid || String(content.recipient).includes('{{')
    : typeof content === 'object' && Object.values(content ?? {}).some(part => hasChatButtonTo(uid, part))

/**
 * Returns a function that checks whether a member may write to another one. Admins who manage members or payments, and
 * editors of screens, may write to everybody. Others may write to the account types that their own type allows.
 */
function chatPermissionOf(records: Records, appID: string, uid: string): (recipient: string) => boolean {
  const actor = {uid, staff: isStaff(uid)}
  if (hasPrivilege(records, appID, actor, 'ManageUsers', 'Commerce') || canEditScreens(records, appID, actor))
    return () => true
  const typeOf = (member: string) => memberOf(records, appID, member)?.type ?? ''
  const types = readAll<AccountType>(records, `/apps/${appID}/userAccountConfig/accountTypes`)
  const allowed = types[typeOf(uid)]?.chatPermissions
  return recipient =>
    typeof allowed === 'object' ? allowed.accountTypes?.[typeOf(recipient)] === true : allowed === true
}

type Thread = NonNullable<Chat['thread']>

const sendersByThread = new WeakMap<Thread, Set<string>>()

/** Everybody who has written in a chat, in the order of their first messages. Cached, since threads can be long. */
function sendersIn(thread: Thread) {
  const senders = sendersByThread.get(thread) ?? new Set(Object.values(thread).map(({sender}) => sender))
  sendersByThread.set(thread, senders)
  return senders
}

const creatorPath = (appID: string, chatID: string) => `/chatCreators/${appID}/${chatID}`

/**
 * The person who started a chat: the sender of its earliest message. The server records this person when it sends the
 * chat's first notifications. After that, the thread proves nothing, since a member can add a message with an earlier
 * time.
 */
function creatorOf(records: Records, appID: string, chatID: string) {
  const [earliestSender = ''] = sendersIn(read<Thread>(records, `/apps/${appID}/chats/${chatID}/thread`) ?? {})
  return read<string>(records, creatorPath(appID, chatID)) ?? earliestSender
}

/**
 * The people to notify of a new message. These are the chat's other members for whom at least one of these holds:
 * - They have written in this chat before.
 * - The chat's creator may write to them. If the creator has left, the message's sender may.
 * - They sent the notification to which this chat replies, and the message's sender had received it.
 * - This is a direct chat, and a chat button on a screen or in the banner leads to them.
 * - They are platform staff.
 *
 * Being a member of the chat isn't enough, since its creator can add anybody. While the creator is there, the sender's
 * permissions don't count: an admin who answers would otherwise make the chat reach people to whom its creator may not
 * write.
 */
function recipientsOf(records: Records, appID: string, chatID: string, sender: string) {
  const {members = {}, thread = {}, notification} = read<Chat>(records, `/apps/${appID}/chats/${chatID}`) ?? {}
  const previousSenders = sendersIn(thread)
  const creator = creatorOf(records, appID, chatID)
  // Checks both the chat and the app. People who leave the app are removed from its group chats, and stay removed if
  // they join the app again. Their direct chats keep them.
  const isCreatorThere = members[creator] && isMemberOrStaff(records, appID, creator)
  const isAllowed = chatPermissionOf(records, appID, isCreatorThere ? creator : sender)
  const mayReply = isID(notification) && mayAnswer(records, appID, notification, sender)
  const notificationSender = mayReply && records.get(`/apps/${appID}/notifications/all/${notification}/sender`)
  const contentWithButtons = isDirectChatOf(sender, chatID)
    ? ['allPortals/content', 'bannerMessage'].map(path => records.get(`/apps/${appID}/content/${path}`))
    : []
  return Object.keys(members).filter(
    uid =>
      uid !== sender &&
      isMemberOrStaff(records, appID, uid) &&
      (uid === notificationSender ||
        isStaff(uid) ||
        previousSenders.has(uid) ||
        isAllowed(uid) ||
        hasChatButtonTo(uid, contentWithButtons)),
  )
}

type NewMessage = {
  appID: string
  chatID: string
  sender: string
  message: string
  subject?: string
  /** The key for the chat's entry in all inboxes, as chosen by the sender's app. */
  sharedKey?: string
  overwriteTitle?: boolean
}

/** Notifies the recipients of a chat message. */
function notifyRecipients(
  context: ServerContext,
  {appID, chatID, sender, message, subject = '', sharedKey = context.records.newKey(), overwriteTitle}: NewMessage,
) {
  const {records, now, send} = context
  // The title of a direct chat is the sender's current name.
  const isDirect = isDirectChatOf(sender, chatID)
  const title = senderName(records, appID, sender) + (isDirect ? '' : subject)
  const recipients = recipientsOf(records, appID, chatID, sender)
  const changes: Changes = {}
  for (const uid of recipients) {
    const inbox = readAll<UserNotification>(records, `${inboxPath(appID, uid)}/all`)
    // A chat has one entry in each inbox. A new entry must not replace another one that has the same key.
    const existingKey = Object.keys(inbox).find(key => inbox[key]?.chat === chatID)
    const key = existingKey ?? (inbox[sharedKey] ? records.newKey() : sharedKey)
    const entry = `${inboxPath(appID, uid)}/all/${key}`
    changes[`${entry}/body`] = truncate(message, 100)
    changes[`${entry}/timestamp`] = now().toISOString()
    changes[`${entry}/chat`] = chatID
    changes[`${entry}/unopened`] = true
    if (isDirect || overwriteTitle || !inbox[key]?.title) changes[`${entry}/title`] = title
    changes[`${inboxPath(appID, uid)}/unopened`] = true
  }
  records.update(changes)
  // Staff who haven't joined the app get an e-mail, too.
  for (const uid of recipients.filter(uid => !memberOf(records, appID, uid))) {
    const to = emailOf(context, uid)
    if (!to || !countEmailIfWithinLimit(context, sender, to)) continue
    send({kind: 'email', to, subject: title, ...emailBody(records, appID, sender, message)})
  }
  sendPush(context, recipients, title, message, {databaseAppID: appID, sender, chat: chatID})
}

// The sender's app first stores a message in the chat. Then it sends the request `post-chat-message`, and the server
// notifies the recipients. If the app is closed in between, a background job notifies them. Until then, the message is
// called pending here.

/** How far a phone's estimate of the server's time may be ahead, in ms. */
const clockTolerance = 1000
/** How long the background job waits for the app's request, in ms. */
const maxWait = 10_000
/**
 * Maximum age of messages whose recipients are still notified, in ms. Messages that were written offline are at most a
 * day old when they are stored.
 */
const maxMessageAge = 2 * 24 * 3600_000

type StoredMessage = ChatThreadEntry & {time: string}

/** Lists the times of the chat's recent messages whose recipients have been notified. */
const notifiedPath = (appID: string, chatID: string) => `/toldChatLines/${appID}/${chatID}`

const markAsNotified = (records: Records, appID: string, chatID: string, time: string) =>
  records.update({
    [`${notifiedPath(appID, chatID)}/${time}`]: true,
    [creatorPath(appID, chatID)]: creatorOf(records, appID, chatID),
  })

// These caches save the background job from reading all chats every second. A record that changes is replaced by a new
// object, which has no entry here yet.
const pendingByChat = new WeakMap<Chat, StoredMessage[]>()
/** Contains the object with all chats of an app if none of them has pending messages. */
const chatsWithoutPending = new WeakSet<object>()

/** The pending messages of a chat, oldest first. */
function pendingMessages({records, now}: ServerContext, appID: string, chatID: string) {
  const chat = read<Chat>(records, `/apps/${appID}/chats/${chatID}`) ?? {}
  const notified = readAll<true>(records, notifiedPath(appID, chatID))
  const oldest = now().getTime() - maxMessageAge
  const messages =
    pendingByChat.get(chat) ??
    Object.entries(chat.thread ?? {}).map(([time, message]): StoredMessage => ({...message, time}))
  const pending = messages.filter(({time}) => Number(time) > oldest && !notified[time])
  pendingByChat.set(chat, pending)
  return pending
}

/** Deletes the marks of messages that are too old to be pending. */
function deleteOldMarks({records, now}: ServerContext, appID: string, chatID: string) {
  const path = notifiedPath(appID, chatID)
  const old = Object.keys(records.get(path) ?? {}).filter(time => Number(time) <= now().getTime() - maxMessageAge)
  records.update(Object.fromEntries(old.map(time => [`${path}/${time}`, null])))
}

/** Marks all messages of a seed as notified. */
export function markSeededMessagesAsNotified(records: Records) {
  for (const appID of Object.keys(records.get('/appsMetadata') ?? {})) {
    for (const [chatID, {thread = {}}] of Object.entries(readAll<Chat>(records, `/apps/${appID}/chats`))) {
      for (const time of Object.keys(thread)) markAsNotified(records, appID, chatID, time)
    }
  }
}

/**
 * The background job: notifies the recipients of messages for which the app's request hasn't come in time. Stops at the
 * time `until` (by `performance.now()`), and the next run continues.
 */
export function sendMissingChatNotifications(context: ServerContext, until?: number) {
  const {records} = context
  const latestTime = context.now().getTime() - maxWait
  const missed = Object.keys(records.get('/appsMetadata') ?? {}).flatMap(appID => {
    const chats = readAll<Chat>(records, `/apps/${appID}/chats`)
    if (chatsWithoutPending.has(chats)) return []
    const pending = Object.entries(chats).flatMap(([chatID, chat]) => {
      if (pendingByChat.get(chat)?.length === 0) return []
      const messages = pendingMessages(context, appID, chatID)
      if (messages.length === 0) deleteOldMarks(context, appID, chatID)
      const creator = creatorOf(records, appID, chatID)
      return messages.map(message => ({...message, appID, chatID, chat, creator}))
    })
    if (pending.length === 0) chatsWithoutPending.add(chats)
    return pending.filter(({time}) => Number(time) <= latestTime)
  })
  processEach(
    records,
    // Takes turns by the chat's creator and not by the sender, so that the messages of one chat keep their order.
    roundRobin(missed, ({creator}) => creator),
    ({appID, chatID, chat, time, sender, message}) => {
      markAsNotified(records, appID, chatID, time)
      notifyRecipients(context, {appID, chatID, sender, message, ...subjectAndKeyOf(records, appID, chat)})
    },
    until,
  )
}

/**
 * Reads from the chat's record the fields that the app's request would have contained. Members write this record, so
 * its fields may be invalid.
 */
function subjectAndKeyOf(records: Records, appID: string, {notification, userNotificationKey}: Chat) {
  const title = isID(notification) && read<string>(records, `/apps/${appID}/notifications/all/${notification}/title`)
  return {
    subject: title ? subjectIn(` (Re: ${title})`) : undefined,
    sharedKey: isID(userNotificationKey) ? userNotificationKey : undefined,
  }
}

export const chats = {
  'post-chat-message'(call) {
    const {records, caller, appID} = call
    const chatID = idIn(call, 'chatID')
    const sharedKey = maybeIDIn(call, 'notificationKey')
    const subject = subjectIn(maybeTextIn(call, 'title'))
    const text = textIn(call, 'message')
    mustBeMemberOrStaff(call)
    const members = read<Chat['members']>(records, `/apps/${appID}/chats/${chatID}/members`) ?? {}
    if (!members[caller.uid]) throw new RefusedError('Only people in this chat can write to it.')

    const stored = pendingMessages(call, appID, chatID).find(
      ({sender, message}) => sender === caller.uid && message === text,
    )
    // The background job was faster, or the message was never stored.
    if (!stored) return
    // If the message has a time in the future, the background job notifies its recipients after that time. Otherwise an
    // answer could get an earlier time than the message, and stand above it.
    if (Number(stored.time) > call.now().getTime() + clockTolerance) return
    markAsNotified(records, appID, chatID, stored.time)
    const overwriteTitle = call.body.overwriteTitle === true
    notifyRecipients(call, {appID, chatID, sender: caller.uid, message: text, subject, sharedKey, overwriteTitle})
  },
} satisfies Endpoints
