import dayjs from 'dayjs'
import {friendlyDate} from '#/core/dates'
import type {InboxEntry} from '#/core/records'
import type {OutgoingMessage} from '#/data/chatOutbox'
import type {ChatThreadEntry} from '#/data/chats'

/** A message as the chat shows it. */
export type ChatMessage = {
  key: string
  text: string
  time: Date
  isOwn: boolean
  /** Id of the sender, missing for the viewer's own messages. */
  sender?: string
  /**
   * True if the next message
   * - doesn't exist,
   * - is on the other side of the chat,
   * - or was sent on another day or after a long pause.
   */
  isLastOfGroup: boolean
  /** Date and time above the first message of a day, and above the first one after a long pause. */
  heading?: string
  isStored: boolean
  isPending: boolean
  /** The message couldn't be sent, or was stored without notifying its recipients. */
  failedMessage?: OutgoingMessage
}

/** The longest pause between two messages of a group, in milliseconds. */
const maxPause = 3_600_000

/** Merges the stored messages with those in the viewer's outbox. The oldest comes first. */
export function messagesOf(
  thread: Record<string, ChatThreadEntry> | undefined,
  outgoing: OutgoingMessage[],
  uid: string,
): ChatMessage[] {
  const stored = Object.entries(thread ?? {}).map(([key, {message, sender, timestamp}]) => ({
    key,
    text: message,
    time: new Date(Number(key)),
    sender,
    isOwn: sender === uid,
    isStored: true,
    // The outbox also keeps messages that have been sent, until the app is closed.
    outboxItem: outgoing.find(({time}) => sender === uid && timestamp === time.toISOString()),
  }))
  const storedItems = new Set(stored.map(({outboxItem}) => outboxItem))
  const pending = outgoing
    .filter(item => !storedItems.has(item))
    .map(item => ({
      key: `new ${item.time.getTime()}`,
      ...item,
      sender: uid,
      isOwn: true,
      isStored: false,
      outboxItem: item,
    }))

  const all = [...stored, ...pending].sort((a, b) => a.time.getTime() - b.time.getTime())
  const startsGroup = (index: number) => {
    const [previousTime, time] = [all[index - 1]?.time, all[index]?.time]
    return (
      !previousTime ||
      !time ||
      time.getTime() - previousTime.getTime() > maxPause ||
      !dayjs(time).isSame(previousTime, 'day')
    )
  }
  return all.map(({key, text, time, sender, isOwn, isStored, outboxItem}, index) => ({
    key,
    text,
    time,
    isOwn,
    sender: isOwn ? undefined : sender,
    isStored,
    isLastOfGroup: startsGroup(index + 1) || all[index + 1]?.isOwn !== isOwn,
    heading: startsGroup(index) ? `${friendlyDate(time, {isLong: false})} ${dayjs(time).format('h:mm A')}` : undefined,
    isPending: Boolean(outboxItem && !outboxItem.isSent && !outboxItem.hasFailed),
    failedMessage: outboxItem?.hasFailed ? outboxItem : undefined,
  }))
}

/**
 * Returns the name of the sender from the title of an inbox entry. Titles of chats are "Nora" or "Nora (Re: The trip)",
 * titles of notifications contain no name.
 */
export const senderNameOf = ({title, notificationDetails}: Pick<InboxEntry, 'title' | 'notificationDetails'>) =>
  /^(.+?) \(Re: /.exec(title ?? '')?.[1] ?? (notificationDetails ? undefined : title)

/** Returns the subject of a chat from the title of its inbox entry: "The trip" for "Nora (Re: The trip)". */
export const subjectOf = (title?: string) => /^.+? \(Re: (.*)\)$/.exec(title ?? '')?.[1] ?? title
