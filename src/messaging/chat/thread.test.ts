import type {OutgoingMessage} from '#/data/chatOutbox'
import {messagesOf, senderNameOf, subjectOf} from './thread'

const at = (time: string) => new Date(`2026-11-03T${time}Z`)
const storedMessage = (time: string, sender: string, message: string) => {
  const sent = at(time)
  return {[sent.getTime()]: {message, sender, timestamp: sent.toISOString()}}
}
const outgoingMessage = (time: string, text: string, more: Partial<OutgoingMessage> = {}): OutgoingMessage => ({
  databaseAppID: 'maple',
  chatID: 'nora-theo',
  uid: 'nora',
  members: [],
  text,
  time: at(time),
  // The message doesn't start the chat.
  begins: false,
  ...more,
})

test('a chat shows each stored and pending message once, in groups', () => {
  const failed = outgoingMessage('12:03:00', 'Refused', {hasFailed: true})
  const messages = messagesOf(
    {
      ...storedMessage('10:00:00', 'theo', 'Hi'),
      ...storedMessage('10:01:00', 'theo', 'Are you there?'),
      ...storedMessage('12:00:00', 'nora', 'Yes'),
      ...storedMessage('12:01:00', 'nora', 'On its way'),
    },
    [outgoingMessage('12:01:00', 'On its way'), outgoingMessage('12:02:00', 'Later'), failed],
    'nora',
  )
  expect(
    messages.map(message => [
      message.text,
      message.isOwn,
      message.isLastOfGroup,
      Boolean(message.heading),
      message.isStored,
    ]),
  ).toEqual([
    ['Hi', false, false, true, true],
    ['Are you there?', false, true, false, true],
    ['Yes', true, false, true, true],
    ['On its way', true, false, false, true],
    ['Later', true, false, false, false],
    ['Refused', true, true, false, false],
  ])
  expect(messages.map(message => message.failedMessage)).toEqual([...Array(5).fill(undefined), failed])
})

test.each([
  ['The trip', 'The trip', undefined],
  ['Nora Whitfield (Re: The trip)', 'The trip', 'Nora Whitfield'],
  ['Nora Whitfield', 'Nora Whitfield', 'Nora Whitfield'],
  [undefined, undefined, undefined],
])('an inbox entry with the title "%s" has the subject "%s" and the sender "%s"', (title, subject, senderName) => {
  expect(subjectOf(title)).toBe(subject)
  expect(senderNameOf({title, notificationDetails: title === 'The trip' ? 'trip' : undefined})).toBe(senderName)
})
