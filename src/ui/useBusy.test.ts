import {act, renderHook} from '@testing-library/react-native'
import {useBusy} from './useBusy'

test('an action doesn’t start again while it is running', async () => {
  const ends: (() => void)[] = []
  const pay = jest.fn(() => new Promise<void>(end => ends.push(end)))
  const {result} = await renderHook(() => useBusy(pay))

  await act(async () => {
    result.current.run()
    result.current.run()
  })
  expect(result.current.isBusy).toBe(true)
  await act(async () => ends[0]?.())
  expect(result.current.isBusy).toBe(false)
  expect(pay).toHaveBeenCalledTimes(1)

  await act(async () => result.current.run())
  expect(pay).toHaveBeenCalledTimes(2)
})
