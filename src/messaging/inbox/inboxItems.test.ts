import type {ClassroomPost} from '#/core/partnerRecords'
import type {UserNotification} from '#/core/records'
import {childItems, chooseItems, entryItem, type Filter, feedItems, newestFirst} from './inboxItems'

const entry = (title: string, time: string, more: UserNotification = {}) =>
  entryItem({key: title, title, date: new Date(`2026-11-${time}:00Z`), ...more})
const feed = (title: string, time: string, post: object) => ({
  activityFeedID: title,
  title,
  portalMetadata: {key: title},
  userIsSubscribed: true,
  mostRecentPost: {timestamp: `2026-11-${time}:00Z`, ...post},
})
const child = {id: 7, first_name: 'Ivy', last_name: 'Whitfield'}
const post = (date: string, normalized_text?: string, more = {}): ClassroomPost => ({
  id: 1,
  date,
  normalized_text,
  ...more,
})

const items = newestFirst(
  feedItems([
    feed('Board', '03T12:00', {media: 'https://example.org/mitten.png'}),
    feed('Garden', '03T05:00', {message: 'Apples!'}),
    {...feed('Not followed', '03T12:00', {}), userIsSubscribed: false},
    {...feed('Empty', '03T12:00', {}), mostRecentPost: null},
  ]),
  [
    entry('Trip', '04T12:00', {notificationDetails: 'trip', chat: 'chat1'}),
    entry('Priya', '03T05:00', {chat: 'chat2'}),
    entry('Board posted a new message', '02T12:00', {portalID: 'board', notificationDetails: 'post'}),
    entry('Theo posted a new message', '01T12:00', {notificationDetails: 'other'}),
  ],
  childItems(child, [post('2026-11-01'), post('2026-11-03')], {}),
)

// The feed "Board" has a row of its own in the inbox, the feed "Elsewhere" doesn't.
const replies = ['Board', 'Elsewhere'].map(portalID =>
  entry('Dan replied to your post', '02T12:00', {portalID, body: portalID}),
)

const allTitles = [
  'Trip',
  'Board',
  'Garden',
  'Priya',
  'Ivy Whitfield',
  'Board posted a new message',
  'Theo posted a new message',
]

test.each<[Filter, string, boolean, string[]]>([
  ['all', '', false, allTitles],
  ['important', '', false, allTitles.filter(title => title !== 'Board posted a new message')],
  ['notifications', '', false, ['Trip', 'Theo posted a new message']],
  ['chatsAndFeeds', '', false, allTitles.slice(0, 5)],
  ['all', '', true, ['Trip', 'Priya', 'Board posted a new message', 'Theo posted a new message']],
  ['all', 'photo', false, ['Board']],
  ['all', 'whitfield ivy', false, ['Ivy Whitfield']],
])('the inbox with the filter %s and the search "%s", deletion mode: %s', (filter, phrase, isDeleting, titles) => {
  expect(chooseItems(items, {filter, phrase, isDeleting}).map(({title}) => title)).toEqual(titles)
})

test('a reply to the member’s own post is important if its feed has no row', () => {
  const options = {filter: 'important', phrase: '', isDeleting: false} as const
  const visible = chooseItems([...items, ...replies], options)
  expect(visible.filter(item => replies.includes(item)).map(({body}) => body)).toEqual(['Elsewhere'])
})

const names = {users: {3: {first_name: 'Priya', last_name: 'Raman'}}, children: {7: child}}

test.each<[string, ClassroomPost[]]>([
  [
    'Ivy Whitfield showed Priya Raman a lesson and [child_8]',
    [post('2026-11-03', '[child_7] showed [user_3] [lesson_5] and [child_8]')],
  ],
  ['The newest', [post('2026-11-02', 'Older'), post('2026-11-03', 'The newest')]],
  ['Shared a classroom photo', [post('2026-11-03', ' ', {photo_url: 'https://example.org/chick.png'})]],
  ['New classroom activity', [post('2026-11-03')]],
])('a child’s row says: %s', (body, posts) => expect(childItems(child, posts, names)[0]?.body).toBe(body))

test('an activity without a time of day keeps its day in every time zone', () => {
  const days = ['2026-11-03', '2026-11-03T14:00:00Z'].map(date => childItems(child, [post(date)], {})[0]?.day)
  expect(days).toEqual(['2026-11-03', undefined])
})
