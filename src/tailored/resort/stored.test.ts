import {findCheckIn, pendingCheckIns, pendingClimbs, saveVisit} from './stored'

const mockStorage = new Map<string, string>()
jest.mock('#/device/secureStore', () => ({
  getItem: async (key: string) => mockStorage.get(key) ?? null,
  setItem: async (key: string, value: string) => void mockStorage.set(key, value),
  deleteItem: async (key: string) => void mockStorage.delete(key),
}))

let mockUser = 'ann'
jest.mock('#/services/Firebase', () => ({
  Firebase: {getUserID: () => mockUser, onAuthStateChanged: async () => true},
}))

beforeEach(() => mockStorage.clear())

test('on a shared phone, each user gets their own visit and sends only their own check-ins and climbs', async () => {
  const send = async () => {
    const sentEntries: string[][] = []
    const deliver = async (entry: string[]) => sentEntries.push(entry) > 0
    await pendingCheckIns.send(deliver)
    await pendingClimbs.send(deliver)
    return sentEntries
  }
  // An earlier version didn't store whose entries these were.
  mockStorage
    .set('placeCheckInLocation', 'kestrel')
    .set('placeCheckInTime', '1')
    .set('offlineCheckIns', '[["kestrel","1"]]')
  expect(await findCheckIn()).toMatchObject({id: 'kestrel'})
  expect(await pendingCheckIns.find()).toEqual([['kestrel', '1', 'ann']])
  await pendingClimbs.add(['ann', 'summit'])
  await pendingCheckIns.add(['heron', '2', 'ann'])

  mockUser = 'bo'
  expect(await findCheckIn()).toBeNull()
  await saveVisit({checkIn: {id: 'larch', name: 'Larch', time: '3'}, lap: null})
  await pendingCheckIns.add(['larch', '3', 'bo'])
  expect(await send()).toEqual([['larch', '3', 'bo']])

  mockUser = 'ann'
  expect(await findCheckIn()).toMatchObject({id: 'kestrel', time: '1'})
  expect(await send()).toEqual([
    ['kestrel', '1', 'ann'],
    ['heron', '2', 'ann'],
    ['ann', 'summit'],
  ])
  mockUser = 'bo'
  expect(await findCheckIn()).toMatchObject({id: 'larch', name: 'Larch'})
})

test('pending entries are sent only once, and stay until that succeeds', async () => {
  await pendingCheckIns.add(['kestrel', '1', 'bo'])
  await pendingCheckIns.add(['larch', '2', 'bo'])
  const deliver = jest.fn(async ([resort]: string[]) => resort === 'kestrel')
  await Promise.all([pendingCheckIns.send(deliver), pendingCheckIns.send(deliver)])
  expect(deliver).toHaveBeenCalledTimes(2)
  expect(await pendingCheckIns.find()).toEqual([['larch', '2', 'bo']])
})
