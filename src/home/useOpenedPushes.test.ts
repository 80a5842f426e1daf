import {entryOfPush} from './useOpenedPushes'

jest.mock('#/data/backend', () => ({}))

const long = 'Bring boots. '.repeat(12)
const entries = [
  {key: 'chat', title: 'The trip', body: 'On our way', chat: 'nora-theo'},
  {key: 'fair', title: 'Harvest fair', body: 'On our way'},
  {key: 'trip', title: 'Trip', body: `${long.slice(0, 100)}...`},
  {key: 'bell', title: 'School is out'},
].map(entry => ({...entry, date: new Date()}))

test.each([
  ['a chat that goes by another title', 'Nora Whitfield (Re: The trip)', 'On our way', 'chat'],
  ['a text that the inbox shortens', 'Trip', long, 'trip'],
  ['a title alone', 'School is out', null, 'bell'],
  ['another app', 'Trip', 'On our way home', undefined],
])('a push leads to its message: %s', (_, title, body, key) =>
  expect(entryOfPush(entries, {title, body})?.key).toBe(key),
)
