import {noteLine, waitingFor} from '#/core/waiting'
import {Util} from '#/services/Util'
import {save, saveOrKeep} from './save'

jest.mock('#/services/Util', () => ({Util: {alert: jest.fn()}}))
beforeEach(() => jest.clearAllMocks())
afterEach(() => jest.restoreAllMocks())

test.each<[string, () => Promise<object | boolean | undefined>, unknown, string | null]>([
  ['a write that is through', async () => undefined, true, null],
  ['a reply', async () => ({success: true, appID: 'maple'}), {success: true, appID: 'maple'}, null],
  ['a reply without `success`', async () => ({appID: 'maple'}), {appID: 'maple'}, null],
  ['a refusal with its reason', async () => ({success: false, message: 'No credits left.'}), false, 'No credits left.'],
  ['a refusal without one', async () => ({success: false}), false, 'It was not sent.'],
  ['an operation that says it failed', async () => false, false, 'It was not sent.'],
  ['a fault', () => Promise.reject(new TypeError('No such field')), false, 'It was not sent.'],
])('%s', async (name, operation, outcome, told) => {
  const undo = jest.fn()
  const noted = jest.spyOn(console, 'warn').mockReturnValue()
  const saving = operation() as Promise<object>
  await expect(save(saving, {sentence: 'It was not sent.', undo})).resolves.toEqual(outcome)
  expect(undo).toHaveBeenCalledTimes(told ? 1 : 0)
  expect(Util.alert).toHaveBeenCalledTimes(told ? 1 : 0)
  if (told) expect(Util.alert).toHaveBeenCalledWith('Uh oh! 😕', told)
  // Only developers can fix this, so it is logged.
  expect(noted.mock.calls).toEqual(name === 'a fault' ? [[new TypeError('No such field')]] : [])
})

test('tells users once that changes are pending offline, unless an API request is pending, which may fail', async () => {
  jest.useFakeTimers()
  noteLine(true)
  const forever = new Promise<void>(() => {})
  void waitingFor('database', forever)
  let giveUp = () => {}
  void waitingFor('request', new Promise<void>(resolve => (giveUp = resolve)))
  const ending = saveOrKeep(forever)
  void save(forever)
  await jest.advanceTimersByTimeAsync(6000)
  noteLine(false)
  await jest.advanceTimersByTimeAsync(6000)
  expect(Util.alert).not.toHaveBeenCalled()

  // A slow connection counts, too.
  noteLine(true)
  giveUp()
  await jest.advanceTimersByTimeAsync(60_000)
  expect(Util.alert).not.toHaveBeenCalled()

  noteLine(false)
  await jest.advanceTimersByTimeAsync(6000)
  await expect(ending).resolves.toBe('kept')
  expect(jest.mocked(Util.alert).mock.calls).toEqual([["You're offline", expect.stringMatching(/^We'll save this/)]])
  jest.useRealTimers()
})
