import {setDatabaseAppID} from '#/core/currentApp'
import {beginTracingReads, traceRead} from '#/core/readTrace'
import {prefetchTracedPaths, saveTracedPaths} from './prefetchTracedPaths'
import {prefetch} from './records'

const mockStorage = new Map<string, string>()

jest.mock('./records', () => ({prefetch: jest.fn()}))
jest.mock('./signIn', () => ({getUserID: () => 'nora'}))
jest.mock('#/device/localStorage', () => ({
  localStorageGetItemAsync: async (key: string) => mockStorage.get(key),
  localStorageSetItemAsync: async (key: string, value: string) => mockStorage.set(key, value),
}))

async function openScreen(...paths: string[]) {
  beginTracingReads('chat')
  for (const path of paths) traceRead(path)
  await saveTracedPaths('chat')
}

async function prefetchedPaths() {
  await prefetchTracedPaths('chat')
  return jest.mocked(prefetch).mock.lastCall?.[0]
}

test('a screen prefetches the paths that it read on both of its last two visits, even in different apps', async () => {
  setDatabaseAppID('school')
  mockStorage.set('reads-chat', '{"an": "older form"}')
  expect(await prefetchedPaths()).toEqual([])

  await openScreen('/apps/school/users/nora/', '/apps/school/users/nora/tasks', '/apps/school//chats/dan')
  expect(await prefetchedPaths()).toEqual(['/apps/school/users/nora/', '/apps/school/chats/dan/'])

  setDatabaseAppID('club')
  await openScreen('/apps/club/users/nora/', '/apps/club/chats/lucia')
  expect(await prefetchedPaths()).toEqual(['/apps/club/users/nora/'])
})

test('a device doesn’t store who wrote to whom or who is in which app', async () => {
  setDatabaseAppID('school')
  const priya = 'priyaraman'.padEnd(28, '0')
  await openScreen('/apps/school/content', '/apps/club/users/nora/notifications', `/apps/school/chats/nora-${priya}`)
  expect(JSON.parse(mockStorage.get('reads-chat') ?? '')[0]).toEqual(['/apps/*app/content/'])
})
