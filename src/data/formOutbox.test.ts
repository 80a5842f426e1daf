import AsyncStorage from '@react-native-async-storage/async-storage'
import {submitForm} from '#/core/googleForms'
import {RefusedError} from '#/core/outcomes'
import {showAlert} from '#/device/alert'
import {flushFormOutbox, hasUnsentAnswers, sendToOutsideForm} from './formOutbox'
import {releasePlace} from './forms'

let mockUser = 'nora'
jest.mock('./signIn', () => ({getUserID: () => mockUser}))
jest.mock('./cloud', () => ({}))
let mockOnReconnect = () => {}
jest.mock('./connection', () => ({
  onConnected: (callback: () => void) => {
    mockOnReconnect = callback
  },
}))
jest.mock('./forms', () => ({releasePlace: jest.fn(async () => {})}))
jest.mock('#/core/googleForms', () => ({submitForm: jest.fn()}))
jest.mock('#/device/alert', () => ({showAlert: jest.fn()}))

const sent = () => jest.mocked(submitForm).mock.calls.map(([url]) => url)
const setOnline = (isOnline: boolean) =>
  jest.mocked(submitForm).mockImplementation(async () => {
    if (!isOnline) throw new TypeError('Failed to fetch')
    return new Response()
  })
const wait = (ms: number) => jest.advanceTimersByTimeAsync(ms)
const hour = 3600_000

beforeEach(async () => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  mockUser = 'nora'
  await AsyncStorage.clear()
})
afterEach(() => jest.useRealTimers())

test('answers given offline are sent when their user is online again, and reach each form in order', async () => {
  setOnline(false)
  const arrivals = ['rooms?in', 'rooms?out', 'survey?fine'].map(async url => {
    await wait(1)
    return sendToOutsideForm(url, {title: 'Rooms'})
  })
  await wait(100)
  expect(new Set(sent())).toEqual(new Set(['rooms?in', 'survey?fine']))

  mockUser = 'dan'
  setOnline(true)
  jest.mocked(submitForm).mockClear()
  await flushFormOutbox()
  await wait(hour)
  expect([sent(), await hasUnsentAnswers()]).toEqual([[], false])

  mockUser = 'nora'
  await flushFormOutbox()
  await Promise.all(arrivals)
  expect(sent().filter(url => url.startsWith('rooms'))).toEqual(['rooms?in', 'rooms?out'])
  expect(await hasUnsentAnswers()).toBe(false)
})

test('a reserved place is released only if the answers definitely don’t arrive', async () => {
  // `before` is the number of places of this choice that the member already had.
  const place = {list: '/times/0/users', before: 0}
  setOnline(false)
  void sendToOutsideForm('visit?monday', {title: 'Visit', places: [place]}).catch(() => {})
  await wait(hour)
  expect(releasePlace).not.toHaveBeenCalled()

  // After 12 hours, the app asks whether the answers should still be sent.
  await wait(12 * hour)
  const flushing = flushFormOutbox()
  await wait(1)
  jest
    .mocked(showAlert)
    .mock.calls[0]?.[2]?.find(({text}) => text === 'Discard')
    ?.onPress?.()
  await flushing
  expect(releasePlace).toHaveBeenCalledTimes(1)

  jest.mocked(submitForm).mockRejectedValue(new RefusedError('This form takes no answers.'))
  await expect(sendToOutsideForm('visit?friday', {title: 'Visit', places: [place]})).rejects.toThrow('no answers')
  expect(releasePlace).toHaveBeenCalledTimes(2)
  expect(await hasUnsentAnswers()).toBe(false)
})

test('answers that an earlier version stored are sent, or removed if they can’t be parsed', async () => {
  setOnline(true)
  const stored = ['{"at":', '{"answers":["late"]}', JSON.stringify({title: 'Bus', at: Date.now(), address: 'bus?late'})]
  await AsyncStorage.multiSet(stored.map((text, index) => [`formAnswers-nora-${index}`, text]))
  await flushFormOutbox()
  await wait(100)
  expect(sent()).toEqual(['bus?late'])
  expect(await AsyncStorage.getAllKeys()).toEqual([])
})

test('pending answers are sent as soon as the connection is back', async () => {
  await flushFormOutbox()
  setOnline(false)
  const arrival = sendToOutsideForm('bus?late', {title: 'Bus'})
  await wait(hour)
  setOnline(true)
  mockOnReconnect()
  await wait(100)
  await arrival
  expect(await hasUnsentAnswers()).toBe(false)
})
