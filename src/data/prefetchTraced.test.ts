import {setDatabaseAppID} from '#/core/currentApp'
import {beginTrace, traceRead} from '#/core/readTrace'
import {prefetchTraced, saveTrace} from './prefetchTraced'
import {prefetch} from './records'

const mockKept = new Map<string, string>()

jest.mock('./records', () => ({prefetch: jest.fn()}))
jest.mock('./signIn', () => ({getUserID: () => 'nora'}))
jest.mock('#/device/localStorage', () => ({
  localStorageGetItemAsync: async (key: string) => mockKept.get(key),
  localStorageSetItemAsync: async (key: string, value: string) => mockKept.set(key, value),
}))

async function open(...paths: string[]) {
  beginTrace('chat')
  for (const path of paths) traceRead(path)
  await saveTrace('chat')
}

async function askedAhead() {
  await prefetchTraced('chat')
  return jest.mocked(prefetch).mock.lastCall?.[0]
}

test('an opening screen prefetches what it read the last time, and later what it reads every time, in every app', async () => {
  setDatabaseAppID('school')
  mockKept.set('reads-chat', '{"an": "older form"}')
  expect(await askedAhead()).toEqual([])

  await open('/apps/school/users/nora/', '/apps/school/users/nora/tasks', '/apps/school//chats/dan')
  expect(await askedAhead()).toEqual(['/apps/school/users/nora/', '/apps/school/chats/dan/'])

  setDatabaseAppID('club')
  await open('/apps/club/users/nora/', '/apps/club/chats/lucia')
  expect(await askedAhead()).toEqual(['/apps/club/users/nora/'])
})

test('a device doesn’t store who wrote to whom or who is in which app', async () => {
  setDatabaseAppID('school')
  const priya = 'priyaraman'.padEnd(28, '0')
  await open('/apps/school/content', '/apps/club/users/nora/notifications', `/apps/school/chats/nora-${priya}`)
  expect(JSON.parse(mockKept.get('reads-chat') ?? '')[0]).toEqual(['/apps/*app/content/'])
})
