import {act, renderHook} from '@testing-library/react-native'
import {NoResponseError} from '#/core/outcomes'
import {Util} from '#/services/Util'
import {useReadWithRefetchState} from './useReadWithRefetchState'

let mockChangedAt = 0
jest.mock('#/services/Database', () => ({Database: {lastChangeAt: () => mockChangedAt}}))
jest.mock('#/services/Util', () => ({Util: {alert: jest.fn()}}))

const minute = 60_000

test('refetches when the user returns after a change or a minute, without an alert if that fails', async () => {
  let now = 100 * minute
  jest.spyOn(Date, 'now').mockImplementation(() => now)
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  const read = jest.fn(async () => 'old')
  const {result} = await renderHook(() => useReadWithRefetchState(read))
  const comeBack = async (later: number) => {
    now += later
    await act(async () => result.current.refetchIfStale())
    return read.mock.calls.length
  }
  expect(await comeBack(minute / 2)).toBe(1)
  mockChangedAt = now
  expect(await comeBack(10)).toBe(2)
  // The last read was only 10 ms after the change. The payment processor's lists may not have contained it yet.
  expect(await comeBack(minute / 2)).toBe(3)
  expect(await comeBack(minute / 2)).toBe(3)

  read.mockRejectedValueOnce(new NoResponseError('readFailed'))
  expect(await comeBack(minute)).toBe(4)
  expect(result.current).toMatchObject({value: 'old', failure: undefined, isLoading: false})
  expect(Util.alert).not.toHaveBeenCalled()
  read.mockResolvedValueOnce('new')
  expect(await comeBack(10)).toBe(5)
  expect(result.current.value).toBe('new')
})
