import {setDatabaseAppID} from '#/core/currentApp'
import {createNewChat, membersToDirectChatID, replyToChatThread} from './chats'

const mockLeaves = new Map<string, unknown>()
let mockKeys = 0
let mockIsSentTwice = false

jest.mock('./backend', () => ({}))
jest.mock('./signIn', () => ({getUserID: () => 'nora'}))
jest.mock('./cloud', () => ({apiPostUnread: async () => {}}))
jest.mock('./records', () => ({
  live: () => [],
  read: async (path: string) => {
    const below = [...mockLeaves].flatMap(([at, value]) =>
      at.startsWith(`${path}/`) ? [[at.slice(path.length + 1), value]] : [],
    )
    return mockLeaves.get(path) ?? (below.length ? Object.fromEntries(below) : null)
  },
  newKey: () => `key${++mockKeys}`,
  // As the access rules have it: no message replaces another.
  merge: async (path: string, fields: object) => {
    const changes = Object.entries(fields).filter(([, value]) => value !== undefined)
    if (changes.some(([key]) => key.startsWith('thread/') && mockLeaves.has(`${path}/${key}`)))
      throw new Error('refused')
    for (const [key, value] of changes) mockLeaves.set(`${path}/${key}`, value)
    if (mockIsSentTwice) {
      mockIsSentTwice = false
      throw new Error('refused')
    }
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
  mockKeys = 0
  jest.spyOn(Date.prototype, 'getTime').mockReturnValue(now)
})
afterEach(() => jest.restoreAllMocks())

test('two people share one direct chat, whoever begins', () => {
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

test('messages of the same millisecond all stay, also when two open the same chat at once', async () => {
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

test('a message that was sent again after the line broke is there once', async () => {
  mockIsSentTwice = true
  await replyToChatThread('chat1', 'Hi')
  expect(thread('chat1')).toEqual([[String(now), 'Hi']])
})

test('the inbox shows the beginning of a long message, the chat all of it', async () => {
  const long = `Dear all\n${'and so on '.repeat(20)}`
  mockLeaves.set('/apps/VANTILO/users/nora/notifications/all/entry1/title', 'Harvest fair')
  await replyToChatThread('chat1', long, 'entry1')
  expect(thread('chat1')).toEqual([[String(now), long]])
  const shown = String(mockLeaves.get('/apps/VANTILO/users/nora/notifications/all/entry1/body'))
  expect(shown).toMatch(/^Dear all {2}and so on .*\.\.\.$/)
  expect(shown).toHaveLength(103)
})

test.each([
  ['cleared', 'Harvest fair', undefined, {title: 'Harvest fair', chat: 'chat1', body: 'Hi'}],
  ['cleared, without a title', undefined, undefined, {}],
  ['of another chat', 'Harvest fair', 'chat2', {chat: 'chat2'}],
])('a reply finds its inbox entry %s', async (_, subject, chat, kept) => {
  const entryAt = '/apps/VANTILO/users/nora/notifications/all/entry1/'
  if (chat) mockLeaves.set(`${entryAt}chat`, chat)
  await replyToChatThread('chat1', 'Hi', 'entry1', subject)
  const entry = [...mockLeaves].flatMap(([at, value]) =>
    at.startsWith(entryAt) ? [[at.slice(entryAt.length), value]] : [],
  )
  const {timestamp: _timestamp, ...stored} = Object.fromEntries(entry)
  expect(stored).toEqual(kept)
})

test('a message stays in the app where it was written, also when another one is opened meanwhile', async () => {
  const sent = createNewChat(['nora', 'theo'], 'Hi')
  setDatabaseAppID('other')
  await sent
  setDatabaseAppID('VANTILO')
  expect([...mockLeaves.keys()].filter(path => !path.startsWith('/apps/VANTILO/'))).toEqual([])
})
