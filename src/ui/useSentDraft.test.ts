import {act, renderHook} from '@testing-library/react-native'
import {Refused} from '#/core/outcomes'
import {Util} from '#/services/Util'
import {useSentDraft} from './useSentDraft'

jest.mock('#/services/Util', () => ({Util: {alert: jest.fn()}}))
jest.mock('#/services/School', () => ({School: {getDatabaseAppID: () => 'maple'}}))
jest.mock('#/services/Firebase', () => ({Firebase: {getUserID: () => 'theo'}}))

const open = (purpose = 'letter') => renderHook(() => useSentDraft(purpose, () => 'Dear'))

test('what is refused after its writer has gone on waits for them, once', async () => {
  const form = await open()
  await act(async () => form.result.current.setDraft('Dear all'))
  let refuse = (_: object) => {}
  const sending = new Promise<object>(resolve => {
    refuse = resolve
  })
  await act(async () => void form.result.current.send(sending))
  expect(form.result.current.isSent).toBe(true)
  await form.unmount()
  await act(async () => form.result.current.setDraft(now => `${now}!`))
  await act(async () => refuse({success: false, message: 'Out of order.'}))
  expect(Util.alert).toHaveBeenCalledWith('Uh oh! 😕', 'Out of order.')

  expect((await open('another')).result.current.draft).toBe('Dear')
  expect((await open()).result.current.draft).toBe('Dear all!')
  expect((await open()).result.current.draft).toBe('Dear')
})

test('thanks that wait for their answer say so after five seconds', async () => {
  jest.useFakeTimers()
  const {result} = await renderHook(() => useSentDraft('late', () => ''))
  let answer = (_: object) => {}
  await act(async () => void result.current.send(new Promise<object>(resolve => (answer = resolve))))
  await act(async () => jest.advanceTimersByTime(4900))
  expect(result.current.isLate).toBe(false)
  await act(async () => jest.advanceTimersByTime(200))
  expect(result.current.isLate).toBe(true)
  await act(async () => answer({success: true}))
  expect(result.current.isLate).toBe(false)
  jest.useRealTimers()
})

test('who writes the next one while the first is on its way gets a refused one back after that', async () => {
  const {result} = await open('response')
  const write = (text: string) => act(async () => result.current.setDraft(text))
  let refuse = (_: Error) => {}
  const sending = new Promise((_, reject) => {
    refuse = reject
  })
  await write('First')
  await act(async () => void result.current.sendKept(sending))
  await act(async () => result.current.beginAnew())
  await write('Second')
  await act(async () => refuse(new Refused('Out of order.')))
  expect(result.current).toMatchObject({draft: 'Second', isSent: false})

  await act(async () => void result.current.sendKept(Promise.resolve()))
  await act(async () => result.current.beginAnew())
  expect(result.current.draft).toBe('First')
})
