import type {AccountType, UserNotification} from '#/core/records'
import type {Chat, ChatThreadEntry} from '#/data/chats'
import {processEach, roundRobin} from '../backgroundJobs.ts'
import {type Changes, type Records, RefusedError, read, readAll} from '../records.ts'
import {idIn, isID, isMap, maybeIDIn, maybeTextIn, textIn} from './body.ts'
import type {Endpoints, ServerContext} from './contract.ts'
import {emailBody, senderOf} from './emails.ts'
import {beginning, canReceive, emailOf, inboxPath, push, truncate} from './inbox.ts'
import {mayAnswer} from './notifications.ts'
import {canEditScreens, hasPrivilege, isStaff, memberOf, mustBeMember} from './privileges.ts'
import {isWithinEmailLimit} from './rateLimits.ts'

const maxPushLength = 1000

/** The subject in a title, which follows the sender's name: " (Re: The trip)". */
function subjectIn(title = '') {
  const start = title.indexOf(' (Re: ')
  return start < 0 ? '' : truncate(title.slice(start), 100)
}

/**
 * Whether a chat button in this content leads to this person. If the recipient comes from a spreadsheet, it isn't known
 * here, so the button counts for everybody.
 */
const hasButtonTo = (uid: string, part: unknown): boolean =>
  isMap(part) && part.type === 'button_chat'
    ? part.recipient === uid || String(part.recipient).includes('{{')
    : typeof part === 'object' && Object.values(part ?? {}).some(below => hasButtonTo(uid, below))

/** Chat permissions of a member: admins and editors may write to anybody, others to the types that their own type allows. */
function chatPermissionOf(records: Records, appID: string, from: string): (uid: string) => boolean {
  const writer = {uid: from, staff: isStaff(from)}
  if (hasPrivilege(records, appID, writer, 'ManageUsers', 'Commerce') || canEditScreens(records, appID, writer))
    return () => true
  const typeOf = (uid: string) => memberOf(records, appID, uid)?.type ?? ''
  const types = readAll<AccountType>(records, `/apps/${appID}/userAccountConfig/accountTypes`)
  const allowed = types[typeOf(from)]?.chatPermissions
  return uid => (typeof allowed === 'object' ? allowed.accountTypes?.[typeOf(uid)] === true : allowed === true)
}

type Thread = NonNullable<Chat['thread']>

const writers = new WeakMap<Thread, Set<string>>()

/** Everybody who has written in a chat, by the time of their first message. Cached, since the thread may be long. */
function writersOf(thread: Thread) {
  const found = writers.get(thread) ?? new Set(Object.values(thread).map(line => line.sender))
  writers.set(thread, found)
  return found
}

/** The path of a chat's creator. Set by the first notification, since members can store earlier messages later. */
const creatorAt = (appID: string, chatID: string) => `/chatCreators/${appID}/${chatID}`

function creatorOf(records: Records, appID: string, chatID: string) {
  const [earliest = ''] = writersOf(read<Thread>(records, `/apps/${appID}/chats/${chatID}/thread`) ?? {})
  return read<string>(records, creatorAt(appID, chatID)) ?? earliest
}

/**
 * Recipients of a new message: the chat's other members for whom one of these holds:
 * - they have written in this chat before;
 * - the chat's creator may write to them, or the message's sender if the creator has left the chat: people
 *   who were removed from the app are not in its group chats, even if they join again;
 * - they sent the notification that this chat replies to;
 * - in a direct chat, a chat button on a screen or in the banner points to them;
 * - they are platform staff.
 *
 * The member list alone doesn't decide, since the creator writes it. Nor do the permissions of everybody who answers: an
 * admin's answer would carry the creator's words to all whom the creator has put there.
 */
function recipientsIn(records: Records, appID: string, chatID: string, sender: string) {
  const {members = {}, thread = {}, notification} = read<Chat>(records, `/apps/${appID}/chats/${chatID}`) ?? {}
  const isHere = (uid: string) => canReceive(records, appID, uid)
  const hasWritten = writersOf(thread)
  const creator = creatorOf(records, appID, chatID)
  const isAllowed = chatPermissionOf(records, appID, members[creator] && isHere(creator) ? creator : sender)
  const isAnswer = isID(notification) && mayAnswer(records, appID, notification, sender)
  const asked = isAnswer && records.get(`/apps/${appID}/notifications/all/${notification}/sender`)
  const pages = chatID.split('-').includes(sender)
    ? ['allPortals/content', 'bannerMessage'].map(path => records.get(`/apps/${appID}/content/${path}`))
    : []
  return Object.keys(members).filter(
    uid =>
      uid !== sender &&
      isHere(uid) &&
      (uid === asked || isStaff(uid) || hasWritten.has(uid) || isAllowed(uid) || hasButtonTo(uid, pages)),
  )
}

type NewMessage = {
  appID: string
  chatID: string
  sender: string
  message: string
  subject?: string
  /** The key of the chat's entry in the inboxes. */
  sharedKey?: string
  overwriteTitle?: boolean
}

/** Notifies the recipients of a chat message. */
function notifyRecipients(
  context: ServerContext,
  {appID, chatID, sender, message, subject = '', overwriteTitle, ...news}: NewMessage,
) {
  const {records, now, send} = context
  // The title of a direct chat is the sender's current name.
  const isDirect = chatID.split('-').includes(sender)
  const title = senderOf(records, appID, sender) + (isDirect ? '' : subject)
  const others = recipientsIn(records, appID, chatID, sender)
  const sharedKey = news.sharedKey ?? records.newKey()
  const changes: Changes = {}
  for (const uid of others) {
    const inbox = readAll<UserNotification>(records, `${inboxPath(appID, uid)}/all`)
    const known = Object.keys(inbox).find(key => inbox[key]?.chat === chatID)
    const key = known ?? (inbox[sharedKey] ? records.newKey() : sharedKey)
    const entry = `${inboxPath(appID, uid)}/all/${key}`
    changes[`${entry}/body`] = truncate(message, 100)
    changes[`${entry}/timestamp`] = now().toISOString()
    changes[`${entry}/chat`] = chatID
    changes[`${entry}/unopened`] = true
    if (isDirect || overwriteTitle || !inbox[key]?.title) changes[`${entry}/title`] = title
    changes[`${inboxPath(appID, uid)}/unopened`] = true
  }
  records.update(changes)
  for (const uid of others.filter(uid => !memberOf(records, appID, uid))) {
    const to = emailOf(context, uid)
    if (!to || !isWithinEmailLimit(context, sender, to)) continue
    send({kind: 'email', to, subject: title, ...emailBody(records, appID, sender, message)})
  }
  push(context, others, title, beginning(message, maxPushLength), {databaseAppID: appID, sender, chat: chatID})
}

// The author's app stores a message, and then asks the API to notify the recipients. If the app is closed in between,
// the server notifies them on its own.

/** How far a phone's estimate of the server's time may be ahead, in ms. */
const tolerance = 1000
/** How long the server waits for the app's request, in ms. */
const maxWait = 10_000
/** The maximum age of messages that are considered, in ms. Those written offline arrive within a day. */
const maxMessageAge = 2 * 24 * 3600_000

type StoredMessage = ChatThreadEntry & {time: string}

/** Marks the messages of the last days whose recipients have been notified. */
const notifiedPath = (appID: string, chatID: string) => `/toldChatLines/${appID}/${chatID}`

const markAsNotified = (records: Records, appID: string, chatID: string, time: string) =>
  records.update({
    [`${notifiedPath(appID, chatID)}/${time}`]: true,
    [creatorAt(appID, chatID)]: creatorOf(records, appID, chatID),
  })

/** Cache of the messages that `unnotifiedIn` last found in a chat. A new message makes a new chat record, and so a new entry. */
const pending = new WeakMap<Chat, StoredMessage[]>()
/** The chats of apps in which no message is pending. */
const settled = new WeakSet<object>()

/** The messages whose recipients haven't been notified yet, oldest first. */
function unnotifiedIn({records, now}: ServerContext, appID: string, chatID: string) {
  const chat = read<Chat>(records, `/apps/${appID}/chats/${chatID}`) ?? {}
  const told = readAll<true>(records, notifiedPath(appID, chatID))
  const oldest = now().getTime() - maxMessageAge
  const lines =
    pending.get(chat) ?? Object.entries(chat.thread ?? {}).map(([time, line]): StoredMessage => ({...line, time}))
  const untold = lines.filter(({time}) => Number(time) > oldest && !told[time])
  pending.set(chat, untold)
  return untold
}

function dropOldMarks({records, now}: ServerContext, appID: string, chatID: string) {
  const path = notifiedPath(appID, chatID)
  const old = Object.keys(records.get(path) ?? {}).filter(time => Number(time) <= now().getTime() - maxMessageAge)
  records.update(Object.fromEntries(old.map(time => [`${path}/${time}`, null])))
}

/** Marks all messages of a seed as notified. */
export function markSeededMessages(records: Records) {
  for (const appID of Object.keys(records.get('/appsMetadata') ?? {})) {
    for (const [chatID, {thread = {}}] of Object.entries(readAll<Chat>(records, `/apps/${appID}/chats`))) {
      for (const time of Object.keys(thread)) markAsNotified(records, appID, chatID, time)
    }
  }
}

/** Notifies the recipients of messages for which no app has asked in time. */
export function notifyMissedMessages(context: ServerContext, until?: number) {
  const {records} = context
  const latest = context.now().getTime() - maxWait
  const news = Object.keys(records.get('/appsMetadata') ?? {}).flatMap(appID => {
    const chats = readAll<Chat>(records, `/apps/${appID}/chats`)
    if (settled.has(chats)) return []
    const untold = Object.entries(chats).flatMap(([chatID, chat]) => {
      if (pending.get(chat)?.length === 0) return []
      const lines = unnotifiedIn(context, appID, chatID)
      if (lines.length === 0) dropOldMarks(context, appID, chatID)
      const creator = creatorOf(records, appID, chatID)
      return lines.map(line => ({appID, chatID, chat, creator, line}))
    })
    if (untold.length === 0) settled.add(chats)
    return untold.filter(({line}) => Number(line.time) <= latest)
  })
  processEach(
    records,
    // By the chat's creator and not by the sender, so that the messages of one chat keep their order.
    roundRobin(news, ({creator}) => creator),
    ({appID, chatID, chat, line: {time, sender, message}}) => {
      markAsNotified(records, appID, chatID, time)
      notifyRecipients(context, {appID, chatID, sender, message, ...aboutOf(records, appID, chat)})
    },
    until,
  )
}

/** The subject and the inbox key for a chat. Members write the chat's record, so its fields may be invalid. */
function aboutOf(records: Records, appID: string, {notification, userNotificationKey}: Chat) {
  const answered = isID(notification) && read<string>(records, `/apps/${appID}/notifications/all/${notification}/title`)
  return {
    subject: answered ? subjectIn(` (Re: ${answered})`) : undefined,
    sharedKey: isID(userNotificationKey) ? userNotificationKey : undefined,
  }
}

export const chats = {
  'post-chat-message'(call) {
    const {records, caller, appID} = call
    const chatID = idIn(call, 'chatID')
    const sharedKey = maybeIDIn(call, 'notificationKey')
    const subject = subjectIn(maybeTextIn(call, 'title'))
    const message = textIn(call, 'message')
    mustBeMember(call)
    const members = read<Chat['members']>(records, `/apps/${appID}/chats/${chatID}/members`) ?? {}
    if (!members[caller.uid]) throw new RefusedError('Only who is in this chat can write to it.')

    const line = unnotifiedIn(call, appID, chatID).find(line => line.sender === caller.uid && line.message === message)
    // The recipients have been notified meanwhile, or the message doesn't exist.
    if (!line) return
    // The message has a time in the future, so the background job notifies its recipients then. Otherwise an answer
    // could get an earlier time, as if its author had started the chat.
    if (Number(line.time) > call.now().getTime() + tolerance) return
    markAsNotified(records, appID, chatID, line.time)
    const overwriteTitle = call.body.overwriteTitle === true
    notifyRecipients(call, {appID, chatID, sender: caller.uid, message, subject, sharedKey, overwriteTitle})
  },
} satisfies Endpoints
