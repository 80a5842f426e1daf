import {setOnline, trackPending} from '#/core/pendingRequests'
import {Util} from '#/services/Util'
import {save, saveOrQueue} from './save'

let mockLastMessageAt = 0
jest.mock('#/device/socket', () => ({lastSocketMessageAt: () => mockLastMessageAt}))
jest.mock('#/services/Util', () => ({Util: {alert: jest.fn()}}))
beforeEach(() => jest.clearAllMocks())
afterEach(() => jest.restoreAllMocks())

test.each<[string, () => Promise<object | boolean | undefined>, unknown, string | null]>([
  ['a successful write', async () => undefined, true, null],
  ['a reply', async () => ({success: true, appID: 'maple'}), {success: true, appID: 'maple'}, null],
  ['a reply without `success`', async () => ({appID: 'maple'}), {appID: 'maple'}, null],
  ['a refusal with its reason', async () => ({success: false, message: 'No credits left.'}), false, 'No credits left.'],
  ['a refusal without a reason', async () => ({success: false}), false, 'It was not sent.'],
  ['an operation that returns false', async () => false, false, 'It was not sent.'],
  ['an unexpected error', () => Promise.reject(new TypeError('No such field')), false, 'It was not sent.'],
])('the outcome of saving: %s', async (name, operation, outcome, alertText) => {
  const undo = jest.fn()
  const warn = jest.spyOn(console, 'warn').mockReturnValue()
  const saving = operation() as Promise<object>
  await expect(save(saving, {errorMessage: 'It was not sent.', undo})).resolves.toEqual(outcome)
  expect(undo).toHaveBeenCalledTimes(alertText ? 1 : 0)
  expect(Util.alert).toHaveBeenCalledTimes(alertText ? 1 : 0)
  if (alertText) expect(Util.alert).toHaveBeenCalledWith('Uh oh! 😕', alertText)
  // Unexpected errors are logged, since only developers can fix them.
  expect(warn.mock.calls).toEqual(name === 'an unexpected error' ? [[new TypeError('No such field')]] : [])
})

test('users are told once for each interruption that their changes wait for a connection', async () => {
  jest.useFakeTimers()
  setOnline(true)
  const forever = new Promise<void>(() => {})
  void trackPending('database', forever)
  let endRequest = () => {}
  void trackPending('request', new Promise<void>(resolve => (endRequest = resolve)))
  const result = saveOrQueue(forever)
  void save(forever)

  // Users are told nothing while an API request is pending, since it may fail instead of being sent later.
  await jest.advanceTimersByTimeAsync(20_000)
  expect(Util.alert).not.toHaveBeenCalled()

  // Messages from the server still arrive, so the connection is just slow. Users aren't told about that either.
  for (let replies = 0; replies < 5; replies++) {
    mockLastMessageAt = performance.now()
    endRequest()
    await jest.advanceTimersByTimeAsync(7000)
  }
  expect(Util.alert).not.toHaveBeenCalled()

  // No more messages arrive, so the connection is lost.
  await jest.advanceTimersByTimeAsync(1000)
  await expect(result).resolves.toBe('queued')
  setOnline(false)
  await jest.advanceTimersByTimeAsync(20_000)
  expect(jest.mocked(Util.alert).mock.calls).toEqual([["You're offline", expect.stringMatching(/^We'll save this/)]])

  // A message arrives, so the connection is back. Then it is lost again.
  mockLastMessageAt = performance.now()
  void save(forever)
  await jest.advanceTimersByTimeAsync(4900)
  expect(Util.alert).toHaveBeenCalledTimes(1)
  await jest.advanceTimersByTimeAsync(1000)
  expect(Util.alert).toHaveBeenCalledTimes(2)
  jest.useRealTimers()
})
