import {setDatabaseAppID} from '#/core/currentApp'
import {createNewChat, membersToDirectChatID, newChatID, replyToChatThread} from './chats'

const mockNow = 1_800_000_000_000
const mockStored = new Map<string, unknown>()
const mockNotified: string[] = []
let mockKeys = 0
let mockLosesResponse = false
/** Simulates a query that misses an inbox entry, since the entry was assigned to its chat only a moment ago. */
let mockIsQueryEmpty = false

jest.mock('./backend', () => ({}))
jest.mock('./serverTime', () => ({serverTime: () => new Date(mockNow)}))
jest.mock('./signIn', () => ({getUserID: () => 'nora'}))
jest.mock('./cloud', () => ({
  apiPostAuthenticated: async (_: string, {message}: {message: string}) => {
    mockNotified.push(message)
  },
}))
async function mockRead(path: string) {
  const children: Record<string, unknown> = {}
  for (const [storedPath, value] of mockStored) {
    const [child = '', field] = storedPath.startsWith(`${path}/`) ? storedPath.slice(path.length + 1).split('/') : []
    if (child) children[child] = field ? Object.assign(children[child] ?? {}, {[field]: value}) : value
  }
  return mockStored.get(path) ?? (Object.keys(children).length ? children : null)
}
jest.mock('./records', () => ({
  live: () => [],
  read: mockRead,
  readChildrenWith: async (path: string, field: string, value: string) =>
    mockIsQueryEmpty
      ? null
      : Object.fromEntries(Object.entries((await mockRead(path)) ?? {}).filter(([, child]) => child[field] === value)),
  newKey: () => `key${++mockKeys}`,
  transactionAcrossReconnects: async (path: string, next: (stored?: unknown) => unknown) => {
    mockStored.set(path, next(mockStored.get(path)) ?? mockStored.get(path))
    return {snapshot: {val: () => mockStored.get(path)}}
  },
  // Refuses what the access rules refuse: messages that replace others, or that arrive days late.
  anytime: {
    merge: async (path: string, fields: object) => {
      const changes = Object.entries(fields).filter(([, value]) => value !== undefined)
      const times = changes.flatMap(([key]) => (key.startsWith('thread/') ? [key.slice('thread/'.length)] : []))
      if (times.some(time => mockStored.has(`${path}/thread/${time}`) || Number(time) < mockNow - 24 * 3600_000))
        throw new Error('refused')
      for (const [key, value] of changes) mockStored.set(`${path}/${key}`, value)
      if (mockLosesResponse) {
        mockLosesResponse = false
        // The client repeats the write by itself, which the rules refuse, since the message exists by then.
        throw new Error('refused')
      }
    },
  },
}))

const thread = (chatID: string) =>
  [...mockStored].flatMap(([path, value]) => {
    const [, key] = path.split(`/chats/${chatID}/thread/`)
    return key ? [[key, (value as {message: string}).message]] : []
  })

beforeEach(() => {
  mockStored.clear()
  mockNotified.length = 0
  mockKeys = 0
})

test('two people share one direct chat, whoever starts it', () => {
  expect(membersToDirectChatID('nora', 'Theo')).toBe('Theo-nora')
  expect(membersToDirectChatID('Theo', 'nora')).toBe('Theo-nora')
})

/** The inbox entry of a notification. `notificationDetails` is the notification's id. */
const entry = {key: 'entry1', notificationDetails: 'sent1'}

test.each([
  ['two people', ['theo', 'nora'], undefined, 'nora-theo'],
  ['a note to oneself', ['nora', 'nora'], undefined, 'nora-nora'],
  ['three people', ['nora', 'theo', 'ada'], undefined, 'key1'],
  ['a reply to a notification', ['nora', 'theo'], entry, 'key1'],
])('the id of a chat for %s', async (_, members, inboxEntry, chatID) => {
  await expect(createNewChat(members, 'Hi', inboxEntry)).resolves.toBe(chatID)
  expect(mockStored.get(`/apps/VANTILO/chats/${chatID}/notification`)).toBe(inboxEntry?.notificationDetails)
  expect(thread(chatID)).toEqual([[String(mockNow), 'Hi']])
})

test('messages sent in the same millisecond all stay, also when two people start the same chat at once', async () => {
  const path = `/apps/VANTILO/chats/nora-theo/thread/${mockNow}`
  mockStored.set(path, {message: 'Theo was faster', sender: 'theo'})
  await createNewChat(['nora', 'theo'], 'Hi')
  await replyToChatThread('nora-theo', 'Are you there?')
  expect(thread('nora-theo')).toEqual([
    [String(mockNow), 'Theo was faster'],
    [String(mockNow + 1), 'Hi'],
    [String(mockNow + 2), 'Are you there?'],
  ])
})

test('a message that was sent again after a lost connection is stored once', async () => {
  mockLosesResponse = true
  await replyToChatThread('chat1', 'Hi')
  expect(thread('chat1')).toEqual([[String(mockNow), 'Hi']])
})

test('a message that was pending for days gets the current time', async () => {
  const writtenAt = new Date(mockNow - 3 * 24 * 3600_000)
  await replyToChatThread('chat1', 'Hi', null, undefined, {time: writtenAt})
  expect(thread('chat1')).toEqual([[String(mockNow), 'Hi']])
})

test('the inbox shows the beginning of a long message, the chat the whole text', async () => {
  const long = `Dear all\n${'and so on '.repeat(20)}`
  mockStored.set('/apps/VANTILO/users/nora/notifications/all/entry1/title', 'Harvest fair')
  await replyToChatThread('chat1', long, 'entry1')
  expect(thread('chat1')).toEqual([[String(mockNow), long]])
  const shown = String(mockStored.get('/apps/VANTILO/users/nora/notifications/all/entry1/body'))
  expect(shown).toMatch(/^Dear all {2}and so on .*\.\.\.$/)
  // 100 characters and three dots.
  expect(shown).toHaveLength(103)
})

const inboxPath = '/apps/VANTILO/users/nora/notifications/all/'

test.each([
  ['stored', {title: 'Harvest fair', chat: 'chat1'}, 'entry1', {entry1: 'Hi'}],
  ['stored under another key than in other inboxes', {title: 'Fair', chat: 'chat1'}, 'theirs', {entry1: 'Hi'}],
  ['cleared', {}, 'entry1', {entry1: 'Hi'}],
  ['cleared, and its key is unknown', {}, null, {key1: 'Hi'}],
  ['used by another chat', {body: 'Soup', chat: 'chat2'}, 'entry1', {entry1: 'Soup', key1: 'Hi'}],
])('a reply is shown in the inbox if the entry is %s', async (_, entry, key, bodies) => {
  for (const [field, value] of Object.entries(entry)) mockStored.set(`${inboxPath}entry1/${field}`, value)
  await replyToChatThread('chat1', 'Hi', key, 'Harvest fair')
  const shown = [...mockStored].flatMap(([storedPath, value]) =>
    storedPath.startsWith(inboxPath) && storedPath.endsWith('/body')
      ? [[storedPath.slice(inboxPath.length, -'/body'.length), value]]
      : [],
  )
  expect(Object.fromEntries(shown)).toEqual(bodies)
})

test('a reply to a notification is shown in the inbox entry of the notification, not in a second one', async () => {
  mockIsQueryEmpty = true
  mockStored.set(`${inboxPath}entry1/title`, 'Harvest fair')
  await createNewChat(['nora', 'theo'], 'Hi', entry, 'Harvest fair')
  mockIsQueryEmpty = false
  expect([...mockStored.keys()].filter(path => path.endsWith('/body'))).toEqual([`${inboxPath}entry1/body`])
})

test('messages written in quick succession are announced in order, and a retried one is stored once', async () => {
  const chatID = newChatID(['nora', 'theo'], entry)
  const first = {chatID, time: new Date(mockNow)}
  await Promise.all([
    createNewChat(['nora', 'theo'], 'One', entry, 'Harvest fair', first),
    replyToChatThread(chatID, 'Two', 'entry1', 'Harvest fair', {time: new Date(mockNow + 1)}),
    replyToChatThread(chatID, 'Three', 'entry1', 'Harvest fair', {time: new Date(mockNow + 2)}),
  ])
  expect(mockNotified).toEqual(['One', 'Two', 'Three'])
  await createNewChat(['nora', 'theo'], 'One', entry, 'Harvest fair', first)
  expect(thread(chatID).map(([, message]) => message)).toEqual(['One', 'Two', 'Three'])
})

test('a message stays in the app where it was written, even if another app is opened meanwhile', async () => {
  const sent = createNewChat(['nora', 'theo'], 'Hi')
  setDatabaseAppID('other')
  await sent
  setDatabaseAppID('VANTILO')
  expect([...mockStored.keys()].filter(path => !path.startsWith('/apps/VANTILO/'))).toEqual([])
})
