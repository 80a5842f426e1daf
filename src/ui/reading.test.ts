import {act, renderHook} from '@testing-library/react-native'
import type {Listener} from '#/core/listening'
import {Util} from '#/services/Util'
import {useLive, useRead} from './reading'

jest.mock('#/services/Util', () => ({Util: {alert: jest.fn()}}))
beforeEach(() => jest.spyOn(console, 'warn').mockReturnValue())

/** Reads that settle when the test calls `answer` or `refuse`. */
function controlledReads() {
  const requests: {topic: string; answer: (value: string) => void; refuse: () => void}[] = []
  const read = (topic: string) =>
    new Promise<string>((answer, reject) => requests.push({topic, answer, refuse: () => reject(new Error('refused'))}))
  return {requests, read}
}

test('ignores a late result of an earlier read', async () => {
  const {requests, read} = controlledReads()
  const {result, rerender} = await renderHook(({topic}: {topic: string}) => useRead(() => read(topic), [topic]), {
    initialProps: {topic: 'lunch'},
  })
  await rerender({topic: 'trips'})
  await act(async () => requests[1]?.answer('To the lake'))
  await act(async () => requests[0]?.answer('Soup'))
  expect(result.current).toMatchObject({value: 'To the lake', isLoading: false})

  await rerender({topic: 'rooms'})
  expect(result.current).toMatchObject({isLoading: true})
  expect(result.current.value).toBeUndefined()
})

test('reads again when a dependency changes, even if the function stays the same', async () => {
  const read = jest.fn(async () => 'Soup')
  // biome-ignore lint/correctness/useExhaustiveDependencies: `read` doesn't use the topic, which is what this tests.
  const {rerender} = await renderHook(({topic}: {topic: string}) => useRead(read, [topic]), {
    initialProps: {topic: 'lunch'},
  })
  await rerender({topic: 'lunch'})
  expect(read).toHaveBeenCalledTimes(1)
  await rerender({topic: 'trips'})
  expect(read).toHaveBeenCalledTimes(2)
})

test('a failed read can be repeated, and a failed reload keeps the old value', async () => {
  const {requests, read} = controlledReads()
  const {result} = await renderHook(() => useRead(() => read('lunch'), []))
  // Other screens may keep this first `refetch`, so it must still work after later renders.
  const {refetch} = result.current
  await act(async () => requests[0]?.refuse())
  expect(result.current.failure).toBeInstanceOf(Error)

  await act(async () => void refetch())
  expect(result.current.isLoading).toBe(true)
  await act(async () => requests[1]?.answer('Soup'))
  await act(async () => {
    const reload = refetch()
    requests[2]?.refuse()
    await reload
  })
  expect(result.current).toMatchObject({value: 'Soup', isLoading: false})
  expect(result.current.failure).toBeUndefined()
  expect(Util.alert).toHaveBeenCalledTimes(1)
})

test('live data reports that it was refused, and subscribes again on retry', async () => {
  const listeners: Listener<unknown>[] = []
  const end = jest.fn()
  const {result, unmount} = await renderHook(() =>
    useLive<string>(show => {
      listeners.push(show)
      return end
    }, []),
  )
  await act(async () => listeners[0]?.('Open'))
  expect(result.current.value).toBe('Open')
  await act(async () => listeners[0]?.refused?.(new Error('removed')))
  expect(result.current).toMatchObject({failure: expect.any(Error)})
  expect(result.current.value).toBeUndefined()

  await act(async () => void result.current.refetch())
  expect(end).toHaveBeenCalledTimes(1)
  await act(async () => listeners[1]?.('Open again'))
  expect(result.current.value).toBe('Open again')
  await unmount()
  expect(end).toHaveBeenCalledTimes(2)
})
