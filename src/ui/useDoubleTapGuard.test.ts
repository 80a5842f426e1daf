import {renderHook} from '@testing-library/react-native'
import {useDoubleTapGuard} from './useDoubleTapGuard'

test('a double tap counts once, and a later tap counts again', async () => {
  const now = jest.spyOn(performance, 'now')
  const act = jest.fn()
  const {result} = await renderHook(() => useDoubleTapGuard(act))
  const taps = [1000, 1150, 1300, 2500].map(time => {
    now.mockReturnValue(time)
    result.current()
    return act.mock.calls.length
  })
  now.mockRestore()
  expect(taps).toEqual([1, 1, 1, 2])
})
