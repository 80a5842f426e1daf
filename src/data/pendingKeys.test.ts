jest.mock('./backend', () => ({baseAPIRoute: () => 'http://127.0.0.1/api'}))
let mockUser: string
jest.mock('./signIn', () => ({getUser: () => null, getUserID: () => mockUser, fetchToken: async () => 'token'}))

jest.mock('./records', () => ({live: () => []}))
jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))
const mockKept = new Map<string, string>()
jest.mock('#/device/textStorage', () => ({
  saveText: async (name: string, text: string) => mockKept.set(name, text),
  removeText: async (name: string) => mockKept.delete(name),
  loadTexts: async () => [...mockKept],
}))

const done = '{"success": true}'
const lost = '{"message": "Gateway timeout"}'
const tooMany = '{"message": "Too many requests"}'
const signedOut = '{"success": false, "message": "Please sign in again."}'
const statuses = new Map([
  [lost, 504],
  [tooMany, 429],
  [signedOut, 401],
])
let asked: {act?: string; press?: string; body: unknown}[]
let replies: string[]

/** Starts the program again: only what is stored on the device is left. */
function start() {
  jest.resetModules()
  const cloud = require('./cloud') as typeof import('./cloud')
  jest.spyOn(global, 'setTimeout').mockImplementation(next => setImmediate(next) as never)
  jest.spyOn(global, 'fetch').mockImplementation(async (_, {headers, body} = {}) => {
    const [act, ...press] = String(Object(headers)['Idempotency-Key']).split('.')
    asked.push({act, press: press.join('.'), body: JSON.parse(String(body))})
    const text = replies.shift() ?? lost
    return new Response(text, {status: statuses.get(text) ?? 200})
  })
  return cloud
}

beforeEach(() => {
  asked = []
  replies = []
  mockKept.clear()
  mockUser = 'nora'
})
afterEach(() => jest.restoreAllMocks())

const pay = 'stripe-connected-account-pay-invoice'
const bill = (number: number) => ({databaseAppID: 'maple', invoiceId: `invoice${number}`})
const unknown = {kind: 'retrySafe'}

test('without a draft, each submission has its own idempotency key, which its retries share', async () => {
  replies = [lost, done, lost, lost, lost, lost, done]
  const {apiAct} = start()
  await apiAct(pay, bill(1), null)
  await expect(apiAct(pay, bill(1), null)).rejects.toMatchObject(unknown)
  await apiAct(pay, bill(1), null)
  const acts = asked.map(({act}) => act)
  expect(acts[0]).toHaveLength(26)
  expect(acts.map(act => acts.indexOf(act))).toEqual([0, 0, 2, 2, 2, 2, 6])
  expect(asked.every(({press}) => press === '1')).toBe(true)
})

test('a draft keeps its idempotency key until the outcome is known, even if it is edited or the app restarts', async () => {
  await expect(start().apiAct(pay, bill(1), 'bill 1')).rejects.toMatchObject(unknown)
  await expect(start().apiAct(pay, bill(2), 'bill 1')).rejects.toMatchObject(unknown)
  await expect(start().apiAct(pay, bill(2), 'bill 2')).rejects.toMatchObject(unknown)
  const acts = [...new Set(asked.map(({act}) => act))]
  expect(acts).toHaveLength(2)
  expect(asked.map(({press}) => press).join('')).toBe('111122221111')

  asked = []
  replies = ['{"success": false, "message": "No card"}', done]
  const {apiAct} = start()
  await apiAct(pay, bill(2), 'bill 1')
  await apiAct(pay, bill(2), 'bill 1')
  expect(asked[0]).toMatchObject({act: acts[0], press: '3'})
  expect(acts).not.toContain(asked[1]?.act)
})

test('a double tap sends one request, and a changed version waits for it', async () => {
  replies = [done, done]
  const {apiAct} = start()
  await Promise.all([apiAct(pay, bill(1), 'bill'), apiAct(pay, bill(1), 'bill'), apiAct(pay, bill(2), 'bill')])
  expect(asked.map(({body}) => body)).toEqual([bill(1), bill(2)])
  expect(asked[0]?.act).not.toBe(asked[1]?.act)
})

test('a request that another tab sent without a response keeps its idempotency key in this one', async () => {
  const [tab, other] = [start(), start()]
  replies = [done]
  await other.apiAct(pay, bill(1), 'other')
  await expect(tab.apiAct(pay, bill(1), 'bill')).rejects.toMatchObject(unknown)
  await expect(other.apiAct(pay, bill(1), 'bill')).rejects.toMatchObject(unknown)
  expect(asked.at(-1)).toEqual({...asked[1], press: '2'})
})

test('nothing is sent in the name of a user who signs in meanwhile', async () => {
  const sending = start().apiAct(pay, bill(1), 'bill')
  while (asked.length === 0) await new Promise(setImmediate)
  mockUser = 'theo'
  await expect(sending).rejects.toMatchObject(unknown)
  expect(asked).toHaveLength(1)
  mockUser = 'nora'
  replies = [done]
  await start().apiAct(pay, bill(1), 'bill')
  expect(asked[1]).toEqual({...asked[0], press: '2'})
})

test('a retry that a gateway refuses doesn’t settle the outcome of the first request', async () => {
  replies = [lost, tooMany, tooMany, signedOut, done]
  const {apiAct} = start()
  await expect(apiAct(pay, bill(1), 'bill')).rejects.toMatchObject(unknown)
  await expect(apiAct(pay, bill(2), null)).rejects.toMatchObject({message: 'Too many requests'})
  await expect(apiAct(pay, bill(1), 'bill')).rejects.toMatchObject(unknown)
  await apiAct(pay, bill(1), 'bill')
  expect(asked.at(-1)).toEqual({...asked[0], press: '3'})
})

test('the last submitted value wins', async () => {
  await expect(start().apiAct(pay, bill(1), {last: 'value'})).rejects.toMatchObject(unknown)
  replies = [done]
  await start().apiAct(pay, bill(1), {last: 'value'})
  expect(asked.map(({press}) => press)).toEqual(['1.last', '1.last', '1.last', '1.last', '2.last'])
  expect(asked.at(-1)?.act).toBe(asked[0]?.act)
})

test('an announcement to the school is sent once, and can be sent again on another day', async () => {
  const sayOn = async (day: number, replied: string[] = []) => {
    const real = ['setTimeout', 'clearTimeout', 'setImmediate', 'clearImmediate', 'nextTick', 'queueMicrotask'] as const
    jest.useFakeTimers({now: new Date(2027, 1, day, 8), doNotFake: [...real]})
    start()
    const {wfPostAnnouncement} = require('./partner') as typeof import('./partner')
    replies = ['{"schoolID": 7}', ...replied]
    await wfPostAnnouncement('Snow day', 'School is closed today.').catch(() => {})
    return asked.at(-1)
  }
  const [monday, again, wednesday] = [await sayOn(1), await sayOn(1), await sayOn(3, [done])]
  jest.useRealTimers()
  expect(again).toEqual({...monday, press: '2'})
  expect(wednesday).toMatchObject({body: monday?.body, press: '1'})
})
