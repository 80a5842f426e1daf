import {renderHook} from '@testing-library/react-native'
import {useStartVisit} from './useStartVisit'

let mockIsForeground = true
const mockSaveVisit = jest.fn(async () => {})
jest.mock('#/device/useIsForeground', () => ({useIsForeground: () => mockIsForeground}))
jest.mock('#/device/badge', () => ({clearBadge: mockNothing}))
jest.mock('./registerDevice', () => ({registerDevice: mockNothing}))
jest.mock('#/services/Database', () => ({
  Database: new Proxy({}, {get: (_, name) => (name === 'setLastViewedRootAtTimestamp' ? mockSaveVisit : mockNothing)}),
}))
async function mockNothing() {}

test('returning to the app updates the time of the last visit after some hours, but not after minutes', async () => {
  let now = Date.UTC(2027, 0, 4, 20)
  jest.spyOn(Date, 'now').mockImplementation(() => now)
  const {rerender} = await renderHook(useStartVisit)
  const leaveFor = async (hours: number) => {
    mockIsForeground = false
    await rerender(undefined)
    now += hours * 3600_000
    mockIsForeground = true
    await rerender(undefined)
    return mockSaveVisit.mock.calls.length
  }
  expect(await leaveFor(0.1)).toBe(1)
  expect(await leaveFor(11)).toBe(2)
})
