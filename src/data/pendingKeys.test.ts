jest.mock('./backend', () => ({baseAPIRoute: () => 'http://127.0.0.1/api'}))
let mockUser: string
jest.mock('./signIn', () => ({getUser: () => null, getUserID: () => mockUser, refreshIDToken: async () => 'token'}))

jest.mock('./records', () => ({live: () => []}))
jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))
const mockStorage = new Map<string, string>()
let mockStorageIsFull = false
jest.mock('#/device/textStorage', () => ({
  saveText: async (name: string, text: string) => {
    if (mockStorageIsFull) throw new Error('No space left')
    mockStorage.set(name, text)
  },
  removeText: async (name: string) => mockStorage.delete(name),
  loadTexts: async () => [...mockStorage],
}))

const success = '{"success": true}'
const timedOut = '{"message": "Gateway timeout"}'
const tooMany = '{"message": "Too many requests"}'
const signedOut = '{"success": false, "message": "Please sign in again."}'
const statuses = new Map([
  [timedOut, 504],
  [tooMany, 429],
  [signedOut, 401],
])
let requests: {id?: string; attempt?: string; body: unknown}[]
let replies: string[]

/** Starts the program again: only what is stored on the device is left. */
function start() {
  jest.resetModules()
  const cloud = require('./cloud') as typeof import('./cloud')
  jest.spyOn(global, 'setTimeout').mockImplementation(next => setImmediate(next) as never)
  jest.spyOn(global, 'fetch').mockImplementation(async (_, {headers, body} = {}) => {
    // The key is `<id>.<attempt>`, or `<id>.<attempt>.last` if the last submitted value wins.
    const [id, ...attempt] = String(Object(headers)['Idempotency-Key']).split('.')
    requests.push({id, attempt: attempt.join('.'), body: JSON.parse(String(body))})
    const text = replies.shift() ?? timedOut
    return new Response(text, {status: statuses.get(text) ?? 200})
  })
  return cloud
}

beforeEach(() => {
  requests = []
  replies = []
  mockStorage.clear()
  mockUser = 'nora'
})
afterEach(() => jest.restoreAllMocks())

const pay = 'stripe-connected-account-pay-invoice'
const bill = (number: number) => ({databaseAppID: 'maple', invoiceId: `invoice${number}`})
const unknownOutcome = {kind: 'retrySafe'}

test('without a draft, each submission has its own idempotency key, which its retries share', async () => {
  replies = [timedOut, success, timedOut, timedOut, timedOut, timedOut, success]
  const {apiAct} = start()
  await apiAct(pay, bill(1), null)
  await expect(apiAct(pay, bill(1), null)).rejects.toMatchObject(unknownOutcome)
  await apiAct(pay, bill(1), null)
  const ids = requests.map(({id}) => id)
  expect(ids[0]).toHaveLength(26)
  // For each request, the index of the first request with the same key.
  expect(ids.map(id => ids.indexOf(id))).toEqual([0, 0, 2, 2, 2, 2, 6])
  expect(requests.every(({attempt}) => attempt === '1')).toBe(true)
})

test('a draft keeps its idempotency key until the outcome is known, even after an edit or a restart', async () => {
  await expect(start().apiAct(pay, bill(1), 'bill 1')).rejects.toMatchObject(unknownOutcome)
  await expect(start().apiAct(pay, bill(2), 'bill 1')).rejects.toMatchObject(unknownOutcome)
  await expect(start().apiAct(pay, bill(2), 'bill 2')).rejects.toMatchObject(unknownOutcome)
  const ids = [...new Set(requests.map(({id}) => id))]
  expect(ids).toHaveLength(2)
  // Each submission is one attempt of four requests: the first one and three automatic retries.
  expect(requests.map(({attempt}) => attempt).join('')).toBe('111122221111')

  requests = []
  replies = ['{"success": false, "message": "No card"}', success]
  const {apiAct} = start()
  await apiAct(pay, bill(2), 'bill 1')
  await apiAct(pay, bill(2), 'bill 1')
  expect(requests[0]).toMatchObject({id: ids[0], attempt: '3'})
  expect(ids).not.toContain(requests[1]?.id)
})

test('each submission of a draft is a new attempt, even if the device has no space left meanwhile', async () => {
  const {apiAct} = start()
  for (const isFull of [false, true, true, false, false]) {
    mockStorageIsFull = isFull
    await expect(apiAct(pay, bill(1), 'bill')).rejects.toMatchObject(unknownOutcome)
  }
  expect([...new Set(requests.map(({attempt}) => attempt))]).toEqual(['1', '2', '3', '4', '5'])
})

test('a double tap sends one request, and a changed version of the draft waits for the response', async () => {
  replies = [success, success]
  const {apiAct} = start()
  await Promise.all([apiAct(pay, bill(1), 'bill'), apiAct(pay, bill(1), 'bill'), apiAct(pay, bill(2), 'bill')])
  expect(requests.map(({body}) => body)).toEqual([bill(1), bill(2)])
  expect(requests[0]?.id).not.toBe(requests[1]?.id)
})

test('submitting a draft again in another tab keeps its idempotency key', async () => {
  const [tab, other] = [start(), start()]
  replies = [success]
  // This makes the other tab read the stored keys. It must also notice keys that are stored later.
  await other.apiAct(pay, bill(1), 'other')
  await expect(tab.apiAct(pay, bill(1), 'bill')).rejects.toMatchObject(unknownOutcome)
  await expect(other.apiAct(pay, bill(1), 'bill')).rejects.toMatchObject(unknownOutcome)
  expect(requests.at(-1)).toEqual({...requests[1], attempt: '2'})
})

test('a request isn’t retried after another user has signed in', async () => {
  const sending = start().apiAct(pay, bill(1), 'bill')
  while (requests.length === 0) await new Promise(setImmediate)
  mockUser = 'theo'
  await expect(sending).rejects.toMatchObject(unknownOutcome)
  expect(requests).toHaveLength(1)
  mockUser = 'nora'
  replies = [success]
  await start().apiAct(pay, bill(1), 'bill')
  expect(requests[1]).toEqual({...requests[0], attempt: '2'})
})

test('if a retry is refused before it is processed, the outcome of the first request stays unknown', async () => {
  replies = [timedOut, tooMany, tooMany, signedOut, success]
  const {apiAct} = start()
  await expect(apiAct(pay, bill(1), 'bill')).rejects.toMatchObject(unknownOutcome)
  await expect(apiAct(pay, bill(2), null)).rejects.toMatchObject({message: 'Too many requests'})
  await expect(apiAct(pay, bill(1), 'bill')).rejects.toMatchObject(unknownOutcome)
  await apiAct(pay, bill(1), 'bill')
  expect(requests.at(-1)).toEqual({...requests[0], attempt: '3'})
})

test('the last submitted value wins', async () => {
  await expect(start().apiAct(pay, bill(1), {last: 'value'})).rejects.toMatchObject(unknownOutcome)
  replies = [success]
  await start().apiAct(pay, bill(1), {last: 'value'})
  expect(requests.map(({attempt}) => attempt)).toEqual(['1.last', '1.last', '1.last', '1.last', '2.last'])
  expect(requests.at(-1)?.id).toBe(requests[0]?.id)
})

test('an announcement to the school is sent once, and can be sent again on another day', async () => {
  const announceOn = async (day: number, laterReplies: string[] = []) => {
    const real = ['setTimeout', 'clearTimeout', 'setImmediate', 'clearImmediate', 'nextTick', 'queueMicrotask'] as const
    jest.useFakeTimers({now: new Date(2027, 1, day, 8), doNotFake: [...real]})
    start()
    const {wfPostAnnouncement} = require('./partner') as typeof import('./partner')
    replies = ['{"schoolID": 7}', ...laterReplies]
    await wfPostAnnouncement('Snow day', 'School is closed today.').catch(() => {})
    return requests.at(-1)
  }
  const [monday, mondayRetry, wednesday] = [await announceOn(1), await announceOn(1), await announceOn(3, [success])]
  jest.useRealTimers()
  expect(mondayRetry).toEqual({...monday, attempt: '2'})
  expect(wednesday).toMatchObject({body: monday?.body, attempt: '1'})
})
