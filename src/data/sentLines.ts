import {getDatabaseAppID} from '#/core/currentApp'
import {inOneWindow} from '#/device/oneWindow'
import {createNewChat, placeOf, replyToChatThread} from './chats'
import {serverTime} from './serverTime'
import {getUserID} from './signIn'
import {waitingItems} from './waitingItems'

/** A chat message with everything that is needed to send it. */
type Written = {
  chatID: string
  text: string
  /** Whether the message starts the chat with these members. */
  begins: boolean
  members: string[]
  time: Date
  /** The inbox entry that the message replies to. */
  entry?: {key?: string; notificationDetails?: string}
  userNotificationKey?: string
  subject?: string
}

export type SentLine = Written & {
  uid: string
  databaseAppID: string
  hasFailed?: boolean
  isSent?: boolean
}

const none: SentLine[] = []
/** Messages written since the app started, by chat. */
const lines = new Map<string, SentLine[]>()
const listeners = new Set<() => void>()

const isSame = (a: SentLine, b: SentLine) => a.chatID === b.chatID && Number(a.time) === Number(b.time)
const chatOf = ({databaseAppID, chatID}: Pick<SentLine, 'databaseAppID' | 'chatID'>) => `${databaseAppID} ${chatID}`
const sentTo = (chat: string) => lines.get(chat) ?? none

export const sentLinesOf = (chatID = '') => sentTo(chatOf({databaseAppID: getDatabaseAppID(), chatID}))

export function listenToSentLines(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

function show(line: SentLine, ...news: SentLine[]) {
  const chat = chatOf(line)
  lines.set(chat, [...sentTo(chat).filter(other => !isSame(other, line)), ...news])
  for (const listener of [...listeners]) listener()
}

// Unsent messages are also stored on the device: the app may be closed before the connection returns.

const kept = waitingItems<SentLine>('chatLines', ({chatID, text, time}) => chatID && text && time)
const keptAt = ({databaseAppID, chatID, time}: SentLine) => kept.placeFor(`${Number(time)} ${databaseAppID} ${chatID}`)

const ageOf = ({time}: SentLine) => serverTime().getTime() - time.getTime()
const hour = 3600_000

async function deliver(line: SentLine) {
  const {chatID, text, begins, members, time, entry, userNotificationKey, subject} = line
  const from = placeOf(line.databaseAppID)
  show(line, line)
  try {
    await (begins
      ? createNewChat(members, text, entry, subject, {chatID, time, from})
      : replyToChatThread(chatID, text, userNotificationKey, subject, {time, from}))
    // A message that was pending for over an hour appears in its chat with a new time, so the outbox no longer shows
    // it.
    if (ageOf(line) > hour) show(line)
    else show(line, {...line, isSent: true})
    return true
  } catch {
    show(line, {...line, hasFailed: true})
    return false
  }
}

/** Another tab may be sending the message, or have sent it. */
const deliverOnce = (line: SentLine) =>
  inOneWindow(keptAt(line), async () => {
    if (!(await kept.findAt(keptAt(line)))) return show(line)
    await deliver(line)
    await kept.drop(keptAt(line))
  })

/**
 * Sends a message and returns whether that succeeded. A failed message is retried once, at the next start of the app.
 */
export async function sendChatLine(written: Written) {
  const line: SentLine = {...written, uid: getUserID() ?? '', databaseAppID: getDatabaseAppID()}
  const place = keptAt(line)
  show(line, line)
  return inOneWindow(place, async () => {
    await kept.keep(place, line).catch(() => {})
    const isSent = await deliver(line)
    if (isSent) await kept.drop(place)
    return isSent
  })
}

/** Removes a failed message when its writer sends it again. */
export function forgetChatLine(line: SentLine) {
  show(line)
  void kept.drop(keptAt(line))
}

/**
 * Sends messages that an earlier run of the app couldn't send. After half a day, the writer decides whether to send
 * them.
 */
export async function sendKeptChatLines() {
  for (const [, item] of await kept.find()) {
    const line = {...item, time: new Date(item.time)}
    if (sentTo(chatOf(line)).some(other => isSame(other, line))) continue
    if (ageOf(line) > 12 * hour) show(line, {...line, hasFailed: true})
    else void deliverOnce(line)
  }
}

/** Whether this user has unsent messages on this device. */
export const chatLinesWait = async () => (await kept.find()).length > 0
