import {act, render} from '@testing-library/react-native'
import {Util} from '#/services/Util'
import {RoomCheckin} from './RoomCheckin'

let mockScan: (code: string) => boolean
jest.mock('./ScanningView', () => ({
  ScanningView: ({onCode}: {onCode: typeof mockScan}) => {
    mockScan = onCode
    return null
  },
}))
let mockLoadMember: (member: object) => void
jest.mock('#/services/Database', () => ({
  Database: {
    fetchAllUserData: () => new Promise(resolve => (mockLoadMember = resolve)),
    sendToOutsideForm: async () => {},
  },
}))
jest.mock('#/device/secureStore', () => ({getItem: async () => null, setItem: async () => {}}))
jest.mock('#/ui/ScreenFrame', () => ({ScreenFrame: ({children}: {children: object}) => children}))

test('a code that is scanned before the member has loaded is still reported with their name', async () => {
  const createURL = jest.spyOn(Util, 'staticFormURL').mockReturnValue('')
  await render(<RoomCheckin />)
  await act(async () => mockScan('{"room":"B12"}'))
  await act(async () => mockLoadMember({firstName: 'Nora', lastName: 'Lee', email: 'nora@example.org'}))
  expect(createURL.mock.calls.map(([, answers]) => answers)).toEqual([
    ['Nora Lee', 'nora@example.org', 'Checked in', 'B12'],
  ])
})
