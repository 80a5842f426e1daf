import type {AccountType, UserNotification} from '#/core/records'
import type {Chat, ChatThreadEntry} from '#/data/chats'
import {type Changes, type Records, Refusal, read, readAll} from '../records.ts'
import {dealWithEach, inTurns} from '../rounds.ts'
import {idIn, isID, isMap, maybeIDIn, maybeTextIn, textIn} from './body.ts'
import type {Endpoints, World} from './contract.ts'
import {addressOf, beginning, canReceive, inboxPath, push, truncate} from './inbox.ts'
import {letterIn, senderOf} from './letters.ts'
import {mayAnswer} from './notifications.ts'
import {edits, holds, isStaff, memberOf, mustBeMember} from './rights.ts'

const longestPush = 1000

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

/**
 * Returns a function that checks whether this member may start a chat with somebody. Admins and editors of screens may
 * choose anybody. Others may choose only members whose account type theirs allows.
 */
function foundBy(records: Records, appID: string, from: string): (uid: string) => boolean {
  const writer = {uid: from, staff: isStaff(from)}
  if (holds(records, appID, writer, 'ManageUsers', 'Commerce') || edits(records, appID, writer)) return () => true
  const typeOf = (uid: string) => memberOf(records, appID, uid)?.type ?? ''
  const types = readAll<AccountType>(records, `/apps/${appID}/userAccountConfig/accountTypes`)
  const allowed = types[typeOf(from)]?.chatPermissions
  return uid => (typeof allowed === 'object' ? allowed.accountTypes?.[typeOf(uid)] === true : allowed === true)
}

/**
 * Recipients of a new chat message: the chat's other members for whom one of these holds:
 * - they have written in this chat before;
 * - whoever started the chat may message them (if that person has left: anybody who still writes there);
 * - they sent the notification that this chat replies to;
 * - in a direct chat, a chat button on a screen or in the banner leads to them;
 * - they are platform staff.
 *
 * The member list alone doesn't decide, since whoever creates a chat writes that list. Nor do the privileges of an
 * admin who answers there.
 */
function hearersIn(records: Records, appID: string, chatID: string, sender: string) {
  const {members = {}, thread = {}, notification} = read<Chat>(records, `/apps/${appID}/chats/${chatID}`) ?? {}
  const writers = new Set(Object.values(thread).map(line => line.sender))
  const isHere = (uid: string) => canReceive(records, appID, uid)
  const [first = sender] = writers
  // If the person who started a group has left, it continues with those who write there. This is computed once, since a
  // group may have thousands of members.
  const choosers = isHere(first) ? [first] : [...writers, sender].filter(isHere)
  const finds = choosers.map(from => foundBy(records, appID, from))
  const isAnswer = isID(notification) && mayAnswer(records, appID, notification, sender)
  const asked = isAnswer && records.get(`/apps/${appID}/notifications/all/${notification}/sender`)
  const pages = chatID.split('-').includes(sender)
    ? ['allPortals/content', 'bannerMessage'].map(place => records.get(`/apps/${appID}/content/${place}`))
    : []
  return Object.keys(members).filter(
    uid =>
      uid !== sender &&
      isHere(uid) &&
      (uid === asked ||
        isStaff(uid) ||
        writers.has(uid) ||
        finds.some(isFound => isFound(uid)) ||
        hasButtonTo(uid, pages)),
  )
}

type News = {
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
function tell(world: World, {appID, chatID, sender, message, subject = '', overwriteTitle, ...news}: News) {
  const {records, now, send} = world
  // The title of a direct chat is the sender's current name.
  const isDirect = chatID.split('-').includes(sender)
  const title = senderOf(records, appID, sender) + (isDirect ? '' : subject)
  const others = hearersIn(records, appID, chatID, sender)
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
    const to = addressOf(world, uid)
    if (to) send({kind: 'email', to, subject: title, ...letterIn(records, appID, sender, message)})
  }
  push(world, others, title, beginning(message, longestPush), {databaseAppID: appID, sender, chat: chatID})
}

// The author's app stores a message, and then asks the API to notify the recipients. If the app is closed in between,
// the server notifies them on its own.

/** How far a phone's estimate of the server's time may be ahead, in ms. */
const tolerance = 1000
/** How long the server waits for the app's request, in ms. */
const longestWait = 10_000
/** When the server starts, the recipients of messages older than this were notified in its previous run. In ms. */
const longestLate = 15 * 60_000
/** The maximum age of messages that are considered, in ms. Those written offline arrive within a day. */
const longestKnown = 2 * 24 * 3600_000

type Line = ChatThreadEntry & {time: string}

const toldAt = (appID: string, chatID: string) => `/toldChatLines/${appID}/${chatID}`

/** The messages of the last days, and those whose recipients haven't been notified yet (`untold`). */
function linesOf({records, now}: World, appID: string, chatID: string) {
  const thread = read<Chat['thread']>(records, `/apps/${appID}/chats/${chatID}/thread`) ?? {}
  const told = readAll<true>(records, toldAt(appID, chatID))
  const lines = Object.entries(thread).flatMap(([time, line]): Line[] =>
    Number(time) > now().getTime() - longestKnown ? [{...line, time}] : [],
  )
  return {lines, told, untold: lines.filter(({time}) => !told[time])}
}

function noteAsTold(world: World, appID: string, chatID: string, line: Line) {
  const {lines, told} = linesOf(world, appID, chatID)
  const all = lines.filter(({time}) => told[time] || time === line.time)
  world.records.update({[toldAt(appID, chatID)]: Object.fromEntries(all.map(({time}) => [time, true]))})
}

/**
 * Chat records without pending notifications. Records are immutable, so a changed chat is a new one and not in this
 * set.
 */
const settled = new WeakSet<object>()
const started = new WeakSet<Records>()

/**
 * Notifies the recipients of messages for which no app has asked in time. Each message is processed separately, since a
 * chat may have hundreds of them for thousands of people.
 */
export function tellOfLines(world: World, until?: number) {
  const {records} = world
  const now = world.now().getTime()
  // In the first run, old messages are only marked as notified. It has no time limit, since it must see all of them.
  const [oldest, end] = started.has(records) ? [0, until] : [now - longestLate]
  started.add(records)
  const news = Object.keys(records.get('/appsMetadata') ?? {}).flatMap(appID => {
    const chats = readAll<Chat>(records, `/apps/${appID}/chats`)
    if (settled.has(chats)) return []
    const untoldHere = Object.entries(chats).flatMap(([chatID, chat]) => {
      if (settled.has(chat)) return []
      const {lines, untold} = linesOf(world, appID, chatID)
      if (untold.length === 0) settled.add(chat)
      const due = untold.filter(({time}) => Number(time) <= now - longestWait)
      // Messages of one chat have the same `beginner`, which keeps them in order.
      const beginner = lines[0]?.sender ?? ''
      return due.map(line => ({appID, chatID, chat, line, beginner}))
    })
    if (Object.values(chats).every(chat => settled.has(chat))) settled.add(chats)
    return untoldHere
  })
  dealWithEach(
    records,
    inTurns(news, ({beginner}) => beginner),
    ({appID, chatID, chat, line}) => {
      noteAsTold(world, appID, chatID, line)
      const {time, sender, message} = line
      if (Number(time) > oldest) tell(world, {appID, chatID, sender, message, ...aboutOf(records, appID, chat)})
    },
    end,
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
    if (!members[caller.uid]) throw new Refusal('Only who is in this chat can write to it.')

    const {untold} = linesOf(call, appID, chatID)
    const line = untold.find(line => line.sender === caller.uid && line.message === message)
    // The recipients have been notified meanwhile, or the message doesn't exist.
    if (!line) return
    // The message has a time in the future, so the background job notifies its recipients then. Otherwise an answer
    // could get an earlier time, as if its author had started the chat.
    if (Number(line.time) > call.now().getTime() + tolerance) return
    noteAsTold(call, appID, chatID, line)
    const overwriteTitle = call.body.overwriteTitle === true
    tell(call, {appID, chatID, sender: caller.uid, message, subject, sharedKey, overwriteTitle})
  },
} satisfies Endpoints
