import {act, renderHook} from '@testing-library/react-native'
import {RefusedError} from '#/core/outcomes'
import {isOffline} from '#/device/network'
import {Util} from '#/services/Util'
import {useRestorableDraft} from './useRestorableDraft'

jest.mock('#/device/network', () => ({isOffline: jest.fn(() => false)}))
jest.mock('#/services/Util', () => ({Util: {alert: jest.fn()}}))
jest.mock('#/services/School', () => ({School: {getDatabaseAppID: () => 'maple'}}))
jest.mock('#/services/Firebase', () => ({Firebase: {getUserID: () => 'theo'}}))

const openForm = (purpose = 'letter') => renderHook(() => useRestorableDraft(purpose, () => 'Dear'))

test('if a draft is refused after its form was closed, the next form restores it, but later forms don’t', async () => {
  const form = await openForm()
  await act(async () => form.result.current.setDraft('Dear all'))
  let refuse = (_: object) => {}
  const sending = new Promise<object>(resolve => {
    refuse = resolve
  })
  await act(async () => void form.result.current.send(sending))
  expect(form.result.current.isSent).toBe(true)
  await form.unmount()
  // While a draft is being sent, its screen may still change it, even after closing.
  await act(async () => form.result.current.setDraft(current => `${current}!`))
  await act(async () => refuse({success: false, message: 'Out of order.'}))
  expect(Util.alert).toHaveBeenCalledWith('Uh oh! 😕', 'Out of order.')

  expect((await openForm('another')).result.current.draft).toBe('Dear')
  expect((await openForm()).result.current.draft).toBe('Dear all!')
  expect((await openForm()).result.current.draft).toBe('Dear')
})

test('reports a late response after five seconds, and at once when offline', async () => {
  jest.useFakeTimers()
  const {result} = await renderHook(() => useRestorableDraft('late', () => ''))
  let answer = (_: object) => {}
  await act(async () => void result.current.send(new Promise<object>(resolve => (answer = resolve))))
  await act(async () => jest.advanceTimersByTime(4900))
  expect(result.current.isLate).toBe(false)
  await act(async () => jest.advanceTimersByTime(200))
  expect(result.current.isLate).toBe(true)
  await act(async () => answer({success: true}))
  expect(result.current.isLate).toBe(false)

  jest.mocked(isOffline).mockReturnValueOnce(true)
  await act(async () => void result.current.send(new Promise<object>(() => {})))
  expect(result.current.isLate).toBe(true)
  jest.useRealTimers()
})

test('if a draft is refused while the user writes a new one, it is restored after the new one is sent', async () => {
  const {result} = await openForm('response')
  const write = (text: string) => act(async () => result.current.setDraft(text))
  let refuse = (_: Error) => {}
  const sending = new Promise((_, reject) => {
    refuse = reject
  })
  await write('First')
  await act(async () => void result.current.sendViaOutbox(sending))
  await act(async () => result.current.startNew())
  await write('Second')
  await act(async () => refuse(new RefusedError('Out of order.')))
  expect(result.current).toMatchObject({draft: 'Second', isSent: false})

  await act(async () => void result.current.sendViaOutbox(Promise.resolve()))
  await act(async () => result.current.startNew())
  expect(result.current.draft).toBe('First')
})
