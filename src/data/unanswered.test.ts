jest.mock('./backend', () => ({baseAPIRoute: () => 'http://127.0.0.1/api'}))
jest.mock('./signIn', () => ({getUserID: () => 'nora', fetchToken: async () => 'token'}))

jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))
const mockKept = new Map<string, string>()
jest.mock('#/device/keptTexts', () => ({
  keepText: async (name: string, text: string) => mockKept.set(name, text),
  dropText: async (name: string) => mockKept.delete(name),
  keptTexts: async () => [...mockKept],
}))

const done = '{"success": true}'
const lost = '{"message": "Gateway timeout"}'
let asked: {key?: string; body: unknown}[]
let replies: string[]

/** The program as it starts: what it remembers is on the device. */
function start() {
  jest.resetModules()
  const cloud = require('./cloud') as typeof import('./cloud')
  jest.spyOn(global, 'setTimeout').mockImplementation(next => setImmediate(next) as never)
  jest.spyOn(global, 'fetch').mockImplementation(async (_, {headers, body} = {}) => {
    asked.push({key: Object(headers)['Idempotency-Key'], body: JSON.parse(String(body))})
    const text = replies.shift() ?? lost
    return {status: text === lost ? 504 : 200, json: async () => JSON.parse(text)} as Response
  })
  return cloud
}

beforeEach(() => {
  asked = []
})
afterEach(() => jest.restoreAllMocks())

const pay = 'stripe-connected-account-pay-invoice'
const bill = (number: number) => ({databaseAppID: 'maple', invoiceId: `invoice${number}`})

test('what was not answered is asked again as the same act', async () => {
  replies = [lost, done, done]
  const {apiAct} = start()
  await apiAct(pay, bill(1))
  await apiAct(pay, bill(1))
  const [first, second, third] = asked.map(({key}) => key)
  expect(first).toHaveLength(26)
  expect(second).toBe(first)
  expect(third).not.toBe(first)
})

test('a draft stays the same act until its outcome is known, edited or not, and after a restart', async () => {
  replies = []
  await expect(start().apiAct(pay, bill(1), 'bill 1')).rejects.toMatchObject({kind: 'unknown'})
  await expect(start().apiAct(pay, bill(2), 'bill 1')).rejects.toMatchObject({kind: 'unknown'})
  await expect(start().apiAct(pay, bill(2), 'bill 2')).rejects.toMatchObject({kind: 'unknown'})
  const keys = [...new Set(asked.map(({key}) => key))]
  expect(keys).toHaveLength(2)

  asked = []
  replies = ['{"success": false, "message": "No card"}', done]
  const {apiAct} = start()
  await apiAct(pay, bill(2), 'bill 1')
  await apiAct(pay, bill(2), 'bill 1')
  expect(asked[0]?.key).toBe(keys[0])
  expect(keys).not.toContain(asked[1]?.key)
})

test('a second tap joins the first, and what is written meanwhile comes after it', async () => {
  replies = [done, done]
  const {apiAct} = start()
  await Promise.all([apiAct(pay, bill(1), 'bill'), apiAct(pay, bill(1), 'bill'), apiAct(pay, bill(2), 'bill')])
  expect(asked.map(({body}) => body)).toEqual([bill(1), bill(2)])
  expect(asked[0]?.key).not.toBe(asked[1]?.key)
})
