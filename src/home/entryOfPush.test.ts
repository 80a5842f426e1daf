/*
 * Checks how `entryOfPush` tells similar inbox entries apart: by id if the push has data,
 * otherwise by text and, outside chats, title.
 */
import type {PushData} from '#/core/records'
import {entryOfPush} from './entryOfPush'

/**
 * Has 156 characters (12 times 13), so the full text differs from the entry's 100 characters plus
 * "..." and matches only after `truncate`.
 */
const longBody = 'Bring boots. '.repeat(12)
const entries = [
  {key: 'chat', title: 'The trip', body: 'On our way', chat: 'nora-theo'},
  {key: 'fair', title: 'Harvest fair', body: 'On our way'},
  {key: 'trip', title: 'Trip', body: `${longBody.slice(0, 100)}...`},
  {key: 'bell', title: 'School is out'},
  {key: 'nora', title: 'Nora Whitfield', body: 'Thank you!', chat: 'nora-theo-2'},
  {key: 'dan', title: 'Dan Okafor', body: 'Thank you!', chat: 'dan-theo'},
  {key: 'again', title: 'School is out', body: 'At noon', notificationDetails: 'second'},
].map(entry => ({...entry, date: new Date()}))

/**
 * Must equal the current app's id, or `entryOfPush` returns before it compares ids.
 */
const thisApp = {databaseAppID: 'VANTILO'}

// A null text counts as empty, so "School is out" finds `bell`, not `again`, whose text is "At
// noon". "Thank you!" fits two chats whatever the title.
test.each<[name: string, title: string, body: string | null, entryKey?: string, data?: PushData]>([
  ['a chat that has another title in the inbox', 'Nora Whitfield (Re: The trip)', 'On our way', 'chat'],
  ['a text that the inbox truncates', 'Trip', longBody, 'trip'],
  ['only a title', 'School is out', null, 'bell'],
  ['none, since no entry has this text', 'Trip', 'On our way home'],
  ['none, since two chats have this text', 'Dan Okafor', 'Thank you!'],
  ['a chat by its id', 'Dan Okafor', 'Thank you!', 'dan', {...thisApp, chat: 'dan-theo'}],
  ['a notification by its id', 'School is out', 'At noon', 'again', {...thisApp, entry: 'second'}],
  ['none, since it is from another app', 'Dan', 'Thank you!', undefined, {databaseAppID: 'Club', chat: 'dan-theo'}],
])('finds the inbox entry of a push notification: %s', (_, ...[title, body, entryKey, data]) =>
  expect(entryOfPush(entries, {title, body, data})?.key).toBe(entryKey),
)
