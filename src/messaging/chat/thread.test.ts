import type {OutgoingMessage} from '#/data/chatOutbox'
import {messagesOf, subjectOf, writerOf} from './thread'

const at = (time: string) => new Date(`2026-11-03T${time}Z`)
const said = (time: string, sender: string, message: string) => {
  const sent = at(time)
  return {[sent.getTime()]: {message, sender, timestamp: sent.toISOString()}}
}
const sending = (time: string, text: string, more: Partial<OutgoingMessage> = {}): OutgoingMessage => ({
  databaseAppID: 'maple',
  chatID: 'nora-theo',
  uid: 'nora',
  members: [],
  text,
  time: at(time),
  begins: false,
  ...more,
})

test('a chat shows stored and pending messages once each, in groups', () => {
  const failed = sending('12:03:00', 'Refused', {hasFailed: true})
  const lines = messagesOf(
    {
      ...said('10:00:00', 'theo', 'Hi'),
      ...said('10:01:00', 'theo', 'Are you there?'),
      ...said('12:00:00', 'nora', 'Yes'),
      ...said('12:01:00', 'nora', 'On its way'),
    },
    [sending('12:01:00', 'On its way'), sending('12:02:00', 'Later'), failed],
    'nora',
  )
  expect(lines.map(line => [line.text, line.isOwn, line.isLastOfGroup, Boolean(line.heading), line.isStored])).toEqual([
    ['Hi', false, false, true, true],
    ['Are you there?', false, true, false, true],
    ['Yes', true, false, true, true],
    ['On its way', true, false, false, true],
    ['Later', true, false, false, false],
    ['Refused', true, true, false, false],
  ])
  expect(lines.map(line => line.failed)).toEqual([...Array(5).fill(undefined), failed])
})

test.each([
  ['The trip', 'The trip', undefined],
  ['Nora Whitfield (Re: The trip)', 'The trip', 'Nora Whitfield'],
  ['Nora Whitfield', 'Nora Whitfield', 'Nora Whitfield'],
  [undefined, undefined, undefined],
])('the entry %s has the subject %s and the writer %s', (title, subject, writer) => {
  expect(subjectOf(title)).toBe(subject)
  expect(writerOf({title, notificationDetails: title === 'The trip' ? 'trip' : undefined})).toBe(writer)
})
