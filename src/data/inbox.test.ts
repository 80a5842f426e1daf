import type {InboxEntry} from '#/core/records'
import {subscribeToUserNotifications} from './inbox'

const mockStored = {
  1700000000000: {title: 'Dated by its key only'},
  newest: {title: 'Newest', timestamp: '2027-03-09T10:00:00.000Z'},
  older: {title: 'Older', timestamp: '2027-03-08T10:00:00.000Z'},
}

jest.mock('./backend', () => ({}))
jest.mock('./signIn', () => ({getUserID: () => 'nora'}))
jest.mock('./records', () => ({
  live: (_: unknown, shape: (stored: object) => unknown) => [
    (show: (value: unknown) => void) => show(shape(mockStored)),
  ],
}))

test('the inbox is sorted newest first, and every entry has a date', () => {
  let inbox: InboxEntry[] = []
  subscribeToUserNotifications(entries => {
    inbox = entries
  })
  expect(inbox.map(({title, date}) => [title, date.getTime()])).toEqual([
    ['Newest', Date.parse('2027-03-09T10:00Z')],
    ['Older', Date.parse('2027-03-08T10:00Z')],
    ['Dated by its key only', 1_700_000_000_000],
  ])
})
