import {act, renderHook} from '@testing-library/react-native'
import {useJustUpdated} from './useJustUpdated'

test('is true for half a second after a change, but not after the first value has loaded', async () => {
  jest.useFakeTimers()
  const {result, rerender} = await renderHook(useJustUpdated, {initialProps: undefined as unknown})
  await rerender({sent: 1})
  expect(result.current).toBe(false)
  await rerender({sent: 2})
  expect(result.current).toBe(true)
  await act(async () => jest.advanceTimersByTime(500))
  expect(result.current).toBe(false)
})
