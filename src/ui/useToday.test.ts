/*
 * Checks with a faked clock that a mounted hook follows the change of day.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useFriendlyDate} from './useToday'

afterEach(() => jest.useRealTimers())

test('a screen that stays open overnight changes "Today" to "Yesterday"', async () => {
  const evening = new Date(2027, 2, 9, 22)
  jest.useFakeTimers({now: evening, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate']})
  const {result} = await renderHook(() => useFriendlyDate()(evening, {isLong: false}))
  expect(result.current).toBe('Today')
  // Three hours after 22:00 it is 01:00 the next day, and the half-minute interval has fired
  // meanwhile.
  await act(async () => jest.advanceTimersByTime(3 * 3_600_000))
  expect(result.current).toBe('Yesterday')
})
