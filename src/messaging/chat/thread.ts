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
  /** The next message is on the other side of the chat, or was sent much later. */
  isLastOfGroup: boolean
  /** Date and time above the first message after a maxGap. */
  heading?: string
  isStored: boolean
  isWaiting: boolean
  /** The message couldn't be sent, or was stored without notifying its recipients. */
  failed?: OutgoingMessage
}

const maxGap = 3_600_000

/** Merges the stored messages with those that the viewer is still sending, oldest first. */
export function messagesOf(
  thread: Record<string, ChatThreadEntry> | undefined,
  sending: OutgoingMessage[],
  uid: string,
): ChatMessage[] {
  const stored = Object.entries(thread ?? {}).map(([key, {message, sender, timestamp}]) => {
    const sent = sending.find(({time}) => sender === uid && timestamp === time.toISOString())
    return {key, text: message, time: new Date(Number(key)), sender, isOwn: sender === uid, isStored: true, sent}
  })
  const known = new Set(stored.map(({sent}) => sent))
  const waiting = sending
    .filter(sent => !known.has(sent))
    .map(sent => ({key: `new ${sent.time.getTime()}`, ...sent, sender: uid, isOwn: true, isStored: false, sent}))

  const all = [...stored, ...waiting].sort((a, b) => a.time.getTime() - b.time.getTime())
  const startsGroup = (at: number) => {
    const [before, after] = [all[at - 1]?.time, all[at]?.time]
    return !before || !after || after.getTime() - before.getTime() > maxGap || !dayjs(after).isSame(before, 'day')
  }
  return all.map(({key, text, time, sender, isOwn, isStored, sent}, at) => ({
    key,
    text,
    time,
    isOwn,
    sender: isOwn ? undefined : sender,
    isStored,
    isLastOfGroup: startsGroup(at + 1) || all[at + 1]?.isOwn !== isOwn,
    heading: startsGroup(at) ? `${friendlyDate(time, {isLong: false})} ${dayjs(time).format('h:mm A')}` : undefined,
    isWaiting: Boolean(sent && !sent.isSent && !sent.hasFailed),
    failed: sent?.hasFailed ? sent : undefined,
  }))
}

/** Returns the name of the writer, if the title of the inbox entry contains it. */
export const writerOf = ({title, notificationDetails}: Pick<InboxEntry, 'title' | 'notificationDetails'>) =>
  /^(.+?) \(Re: /.exec(title ?? '')?.[1] ?? (notificationDetails ? undefined : title)

/** Returns the subject of a chat from the title of its inbox entry: "The trip", also for "Nora (Re: The trip)". */
export const subjectOf = (title?: string) => /^.+? \(Re: (.*)\)$/.exec(title ?? '')?.[1] ?? title
