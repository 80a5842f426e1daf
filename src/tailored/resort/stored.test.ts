import {waitingCheckIns} from './stored'

const mockKept = new Map<string, string>()
jest.mock('#/device/secureStore', () => ({
  getItem: async (key: string) => mockKept.get(key) ?? null,
  setItem: async (key: string, value: string) => void mockKept.set(key, value),
  deleteItem: async (key: string) => void mockKept.delete(key),
}))

test('what waits is sent once, and stays until it is through, also for somebody who comes back meanwhile', async () => {
  await waitingCheckIns.add(['kestrel', '1'])
  await waitingCheckIns.add(['larch', '2'])
  const deliver = jest.fn(async ([resort]: string[]) => resort === 'kestrel')
  await Promise.all([waitingCheckIns.send(deliver), waitingCheckIns.send(deliver)])
  expect(deliver).toHaveBeenCalledTimes(2)
  expect(await waitingCheckIns.find()).toEqual([['larch', '2']])
})
