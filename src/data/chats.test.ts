import {setDatabaseAppID} from '#/core/currentApp'
import {createNewChat, membersToDirectChatID, newChatID, replyToChatThread} from './chats'

const mockLeaves = new Map<string, unknown>()
const mockTold: string[] = []
let mockKeys = 0
let mockIsSentTwice = false
let mockFindsNothing = false

jest.mock('./backend', () => ({}))
jest.mock('./serverTime', () => ({serverTime: () => new Date()}))
jest.mock('./signIn', () => ({getUserID: () => 'nora'}))
jest.mock('./cloud', () => ({
  apiPostAuthenticated: async (_: string, {message}: {message: string}) => {
    mockTold.push(message)
  },
}))
async function mockRead(path: string) {
  const found: Record<string, unknown> = {}
  for (const [at, value] of mockLeaves) {
    const [child = '', field] = at.startsWith(`${path}/`) ? at.slice(path.length + 1).split('/') : []
    if (child) found[child] = field ? Object.assign(found[child] ?? {}, {[field]: value}) : value
  }
  return mockLeaves.get(path) ?? (Object.keys(found).length ? found : null)
}
jest.mock('./records', () => ({
  live: () => [],
  read: mockRead,
  readChildrenWith: async (path: string, field: string, value: string) =>
    mockFindsNothing
      ? null
      : Object.fromEntries(Object.entries((await mockRead(path)) ?? {}).filter(([, child]) => child[field] === value)),
  newKey: () => `key${++mockKeys}`,
  transaction: async (path: string, next: (stored?: unknown) => unknown) => {
    mockLeaves.set(path, next(mockLeaves.get(path)) ?? mockLeaves.get(path))
    return {snapshot: {val: () => mockLeaves.get(path)}}
  },
  // Like the access rules: no message replaces another or arrives days late.
  anytime: {
    merge: async (path: string, fields: object) => {
      const changes = Object.entries(fields).filter(([, value]) => value !== undefined)
      const times = changes.flatMap(([key]) => (key.startsWith('thread/') ? [key.slice('thread/'.length)] : []))
      if (times.some(time => mockLeaves.has(`${path}/thread/${time}`) || Number(time) < 1_799_900_000_000))
        throw new Error('refused')
      for (const [key, value] of changes) mockLeaves.set(`${path}/${key}`, value)
      if (mockIsSentTwice) {
        mockIsSentTwice = false
        throw new Error('refused')
      }
    },
  },
}))

const now = 1_800_000_000_000
const thread = (chatID: string) =>
  [...mockLeaves].flatMap(([path, value]) => {
    const [, key] = path.split(`/chats/${chatID}/thread/`)
    return key ? [[key, (value as {message: string}).message]] : []
  })

beforeEach(() => {
  mockLeaves.clear()
  mockTold.length = 0
  mockKeys = 0
  jest.spyOn(Date.prototype, 'getTime').mockReturnValue(now)
})
afterEach(() => jest.restoreAllMocks())

test('two people share one direct chat, whoever starts it', () => {
  expect(membersToDirectChatID('nora', 'Theo')).toBe('Theo-nora')
  expect(membersToDirectChatID('Theo', 'nora')).toBe('Theo-nora')
})

const entry = {key: 'entry1', notificationDetails: 'sent1'}

test.each([
  ['two people', ['theo', 'nora'], undefined, 'nora-theo'],
  ['a note to oneself', ['nora', 'nora'], undefined, 'nora-nora'],
  ['three people', ['nora', 'theo', 'ada'], undefined, 'key1'],
  ['an answer to a notification', ['nora', 'theo'], entry, 'key1'],
])('the id of a chat of %s', async (_, members, answered, chatID) => {
  await expect(createNewChat(members, 'Hi', answered)).resolves.toBe(chatID)
  expect(mockLeaves.get(`/apps/VANTILO/chats/${chatID}/notification`)).toBe(answered?.notificationDetails)
  expect(thread(chatID)).toEqual([[String(now), 'Hi']])
})

test('messages sent in the same millisecond all stay, also when two people start the same chat at once', async () => {
  const place = `/apps/VANTILO/chats/nora-theo/thread/${now}`
  mockLeaves.set(place, {message: 'Theo was faster', sender: 'theo'})
  await createNewChat(['nora', 'theo'], 'Hi')
  await replyToChatThread('nora-theo', 'Are you there?')
  expect(thread('nora-theo')).toEqual([
    [String(now), 'Theo was faster'],
    [String(now + 1), 'Hi'],
    [String(now + 2), 'Are you there?'],
  ])
})

test('a message that was sent again after a lost connection is stored once', async () => {
  mockIsSentTwice = true
  await replyToChatThread('chat1', 'Hi')
  expect(thread('chat1')).toEqual([[String(now), 'Hi']])
})

test('a message that was pending for days gets the current time', async () => {
  const longAgo = now - 3 * 24 * 3600_000
  const written = Object.assign(new Date(longAgo), {getTime: () => longAgo})
  await replyToChatThread('chat1', 'Hi', null, undefined, {time: written})
  expect(thread('chat1')).toEqual([[String(now), 'Hi']])
})

test('the inbox shows the beginning of a long message, the chat the whole text', async () => {
  const long = `Dear all\n${'and so on '.repeat(20)}`
  mockLeaves.set('/apps/VANTILO/users/nora/notifications/all/entry1/title', 'Harvest fair')
  await replyToChatThread('chat1', long, 'entry1')
  expect(thread('chat1')).toEqual([[String(now), long]])
  const shown = String(mockLeaves.get('/apps/VANTILO/users/nora/notifications/all/entry1/body'))
  expect(shown).toMatch(/^Dear all {2}and so on .*\.\.\.$/)
  expect(shown).toHaveLength(103)
})

const inboxAt = '/apps/VANTILO/users/nora/notifications/all/'

test.each([
  ['in place', {title: 'Harvest fair', chat: 'chat1'}, 'entry1', {entry1: 'Hi'}],
  ['in place, under another key than the chat remembers', {title: 'Fair', chat: 'chat1'}, 'theirs', {entry1: 'Hi'}],
  ['cleared', {}, 'entry1', {entry1: 'Hi'}],
  ['cleared, and nobody knows its key', {}, null, {key1: 'Hi'}],
  ['taken by another chat', {body: 'Soup', chat: 'chat2'}, 'entry1', {entry1: 'Soup', key1: 'Hi'}],
])('the answer shows in the inbox with its entry %s', async (_, entry, key, bodies) => {
  for (const [field, value] of Object.entries(entry)) mockLeaves.set(`${inboxAt}entry1/${field}`, value)
  await replyToChatThread('chat1', 'Hi', key, 'Harvest fair')
  const shown = [...mockLeaves].flatMap(([at, value]) =>
    at.startsWith(inboxAt) && at.endsWith('/body') ? [[at.slice(inboxAt.length, -'/body'.length), value]] : [],
  )
  expect(Object.fromEntries(shown)).toEqual(bodies)
})

test('a notification that was just answered stays a single inbox entry, even if a query by its chat doesn’t find it yet', async () => {
  mockFindsNothing = true
  mockLeaves.set(`${inboxAt}entry1/title`, 'Harvest fair')
  await createNewChat(['nora', 'theo'], 'Hi', entry, 'Harvest fair')
  mockFindsNothing = false
  expect([...mockLeaves.keys()].filter(path => path.endsWith('/body'))).toEqual([`${inboxAt}entry1/body`])
})

test('messages written in quick succession are announced in order, and a retried one is stored once', async () => {
  const chatID = newChatID(['nora', 'theo'], entry)
  const first = {chatID, time: new Date(now)}
  await Promise.all([
    createNewChat(['nora', 'theo'], 'One', entry, 'Harvest fair', first),
    replyToChatThread(chatID, 'Two', 'entry1', 'Harvest fair', {time: new Date(now + 1)}),
    replyToChatThread(chatID, 'Three', 'entry1', 'Harvest fair', {time: new Date(now + 2)}),
  ])
  expect(mockTold).toEqual(['One', 'Two', 'Three'])
  await createNewChat(['nora', 'theo'], 'One', entry, 'Harvest fair', first)
  expect(thread(chatID).map(([, message]) => message)).toEqual(['One', 'Two', 'Three'])
})

test('a message stays in the app where it was written, even if another app is opened meanwhile', async () => {
  const sent = createNewChat(['nora', 'theo'], 'Hi')
  setDatabaseAppID('other')
  await sent
  setDatabaseAppID('VANTILO')
  expect([...mockLeaves.keys()].filter(path => !path.startsWith('/apps/VANTILO/'))).toEqual([])
})
