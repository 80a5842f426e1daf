import dayjs from 'dayjs'
import {friendlyDate} from '#/core/dates'
import type {InboxEntry} from '#/core/records'
import type {ChatThreadEntry} from '#/data/chats'
import type {SentLine} from '#/data/sentLines'

/** A message as the chat shows it. */
export type Line = {
  key: string
  text: string
  time: Date
  isOwn: boolean
  /** Who wrote it, unless its reader did. */
  sender?: string
  /** The next message is from somebody else, or came much later. */
  isLastOfGroup: boolean
  /** The day or time, above the first message after a pause. */
  heading?: string
  isStored: boolean
  isWaiting: boolean
  /** The message couldn't be sent, or was stored without notifying anybody. */
  failed?: SentLine
}

const pause = 3_600_000

/** Oldest first: what the chat holds, and what its reader wrote that isn't there yet. */
export function linesOf(thread: Record<string, ChatThreadEntry> | undefined, sending: SentLine[], uid: string): Line[] {
  const stored = Object.entries(thread ?? {}).map(([key, {message, sender, timestamp}]) => {
    const sent = sending.find(({time}) => sender === uid && timestamp === time.toISOString())
    return {key, text: message, time: new Date(Number(key)), sender, isOwn: sender === uid, isStored: true, sent}
  })
  const known = new Set(stored.map(({sent}) => sent))
  const waiting = sending
    .filter(sent => !known.has(sent))
    .map(sent => ({key: `new ${sent.time.getTime()}`, ...sent, sender: uid, isOwn: true, isStored: false, sent}))

  const all = [...stored, ...waiting].sort((a, b) => a.time.getTime() - b.time.getTime())
  const isApart = (at: number) => {
    const [before, after] = [all[at - 1]?.time, all[at]?.time]
    return !before || !after || after.getTime() - before.getTime() > pause || !dayjs(after).isSame(before, 'day')
  }
  return all.map(({key, text, time, sender, isOwn, isStored, sent}, at) => ({
    key,
    text,
    time,
    isOwn,
    sender: isOwn ? undefined : sender,
    isStored,
    isLastOfGroup: isApart(at + 1) || all[at + 1]?.isOwn !== isOwn,
    heading: isApart(at) ? `${friendlyDate(time, {isLong: false})} ${dayjs(time).format('h:mm A')}` : undefined,
    isWaiting: Boolean(sent && !sent.isSent && !sent.hasFailed),
    failed: sent?.hasFailed ? sent : undefined,
  }))
}

/** Who wrote what an inbox entry shows, as far as its title says so. */
export const writerOf = ({title, notificationDetails}: Pick<InboxEntry, 'title' | 'notificationDetails'>) =>
  /^(.+?) \(Re: /.exec(title ?? '')?.[1] ?? (notificationDetails ? undefined : title)

/** What a chat is about, by the title of its inbox entry: "The trip", also where that says "Nora (Re: The trip)". */
export const subjectOf = (title?: string) => /^.+? \(Re: (.*)\)$/.exec(title ?? '')?.[1] ?? title
