import {act, renderHook} from '@testing-library/react-native'
import {Util} from '#/services/Util'
import {useResortVisit} from './useResortVisit'

const mockStorage = new Map<string, string>()
jest.mock('#/device/secureStore', () => ({
  getItem: async (key: string) => mockStorage.get(key) ?? null,
  setItem: async (key: string, value: string) => void mockStorage.set(key, value),
  deleteItem: async (key: string) => void mockStorage.delete(key),
}))
jest.mock('#/device/CodeScanner', () => ({scannerPermission: {granted: async () => true}}))
jest.mock('#/device/network', () => ({fetchNetworkState: async () => ({isInternetReachable: true})}))
const mockDialog = jest.fn()
jest.mock('#/ui/AlertModal', () => ({useDialog: () => mockDialog}))
jest.mock('#/services/Analytics', () => ({Analytics: {logEvent: jest.fn()}}))
jest.mock('#/services/Database', () => ({Database: {fetchAllUserData: async () => ({firstName: 'Ann'})}}))
jest.mock('#/services/Firebase', () => ({Firebase: {getUserID: () => 'ann', onAuthStateChanged: async () => true}}))

/** A sign with a QR code. Members scan one at the start and one at the end of each climb (a "lap"). */
const sign = (ID: string, Side: string, Elevation: string) => ({ID, LocationID: 'larch', RouteID: 'r', Side, Elevation})

/** Opens the screen with a connection that loads the signs, but never the resorts. */
async function openWithSigns() {
  jest
    .spyOn(Util, 'fetchGoogleSheetData')
    .mockImplementation(async (_: string, tab: string) =>
      tab === 'All Signs'
        ? ([sign('low', 'Start', '1200'), sign('top', 'Finish', '2350')] as never)
        : new Promise<never>(() => {}),
    )
  const {result} = await renderHook(() => useResortVisit())
  await act(async () => {})
  return result
}

beforeEach(() => mockStorage.clear())

test('a climb that began before the app was closed can be finished afterwards', async () => {
  const now = String(Date.now())
  const storedVisit = {placeCheckInLocation: 'larch', placeCheckInTime: now, placeCheckInSign: 'low'}
  for (const [key, value] of Object.entries({...storedVisit, placeCheckInLapStartTime: now}))
    mockStorage.set(key, value)
  const submitForm = jest.spyOn(Util, 'fillStaticGoogleForm').mockResolvedValue(undefined as never)

  const visit = await openWithSigns()
  await act(async () => visit.current.scan('{"signID":"top"}'))
  expect(mockDialog).toHaveBeenCalledWith(
    expect.objectContaining({message: expect.stringContaining('You gained 1150 feet')}),
  )
  expect(submitForm.mock.calls.map(([form]) => form)).toEqual(['ridgecombeVertLog'])
})

test('the start of a climb is stored on the device if it can’t be sent', async () => {
  jest.spyOn(Util, 'fillStaticGoogleForm').mockRejectedValue(new TypeError('Failed to fetch'))
  const visit = await openWithSigns()
  await act(async () => visit.current.scan('{"signID":"low"}'))
  expect(JSON.parse(mockStorage.get('offlineClimbs') ?? '')).toEqual([expect.arrayContaining(['ann', 'low', 'Start'])])
})

test('a check-in that can’t be sent is stored on the device', async () => {
  jest.spyOn(Util, 'fillStaticGoogleForm').mockRejectedValue(new TypeError('Failed to fetch'))
  const visit = await openWithSigns()
  await act(async () => visit.current.scan('{"placeID":"kestrel"}'))
  expect(visit.current.unsentCheckIns).toEqual([['kestrel', visit.current.checkIn?.time, 'ann']])
  expect(JSON.parse(mockStorage.get('offlineCheckIns') ?? '')).toEqual(visit.current.unsentCheckIns)
})
