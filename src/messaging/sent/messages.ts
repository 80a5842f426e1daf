import dayjs from 'dayjs'
import type {NotificationDetails} from '#/data/inbox'

/** A sent notification, or a message to phone numbers that an admin entered. */
type SentMessage = NotificationDetails & {message?: string; phoneNumbers?: string[]}

export type SentMessages = Record<string, SentMessage>

const timeOf = ({timestamp = ''}: SentMessage) => Date.parse(timestamp) || 0

/** Returns the messages with their keys, newest first. Messages without a time come last. */
export const listMessages = (history: SentMessages) =>
  Object.entries(history)
    .map(([key, message]) => ({...message, key}))
    .sort((a, b) => timeOf(b) - timeOf(a))

export type ListedMessage = ReturnType<typeof listMessages>[number]

/** Converts notifications to entries of the history, with title and body as one text. */
export const toSentMessages = (sent: Record<string, NotificationDetails>): SentMessages =>
  Object.fromEntries(
    Object.entries(sent).map(([key, details]) => [
      key,
      {...details, message: [details.title, details.body].filter(Boolean).join('\n')},
    ]),
  )

export const timeText = (timestamp?: string) => {
  if (!timestamp) return ''
  const time = dayjs(timestamp)
  return time.format(time.year() === dayjs().year() ? 'MMM D • h:mm a' : 'MMM D, YYYY • h:mm a')
}

export const personOrPeople = (count: number) => (count === 1 ? 'person' : 'people')
