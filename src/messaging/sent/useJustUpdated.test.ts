import {act, renderHook} from '@testing-library/react-native'
import {useJustUpdated} from './useJustUpdated'

test('changes are marked for half a second, the first value isn’t', async () => {
  jest.useFakeTimers()
  const {result, rerender} = await renderHook(useJustUpdated, {initialProps: undefined as unknown})
  await rerender({sent: 1})
  expect(result.current).toBe(false)
  await rerender({sent: 2})
  expect(result.current).toBe(true)
  await act(async () => jest.advanceTimersByTime(500))
  expect(result.current).toBe(false)
})
