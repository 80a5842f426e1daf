import {appWasBuiltOnThisDeviceAsync, setDatabaseAppID} from './currentApp'

const mockStored = jest.fn<Promise<string | null>, [string]>()
jest.mock('#/device/localStorage', () => ({localStorageGetItemAsync: (key: string) => mockStored(key)}))

test.each([
  ['["a","b"]', true],
  ['["a"]', false],
  ['[]', false],
  ['', false],
  [null, false],
  ['{"b":true}', false],
  ['not JSON', false],
])('with %j stored, this device made app "b": %s', async (stored, isCreatedHere) => {
  mockStored.mockResolvedValue(stored)
  setDatabaseAppID('b')
  expect(await appWasBuiltOnThisDeviceAsync()).toBe(isCreatedHere)
  expect(mockStored).toHaveBeenCalledWith('createdAppIDs')
})
