import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {arrangeHome} from './arrangeHome'

// `orderChanged` saves the home screen. `userCustomizedHomeScreen` only records that it no longer follows the default.
jest.mock('#/services/Database', () => ({Database: {userCustomizedHomeScreen: jest.fn(async () => {})}}))
jest.mock('#/services/Rex', () => ({Rex: {orderChanged: jest.fn()}}))

const previous = [{navName: 'a'}, {navName: 'b'}]
const portals = [{navName: 'b'}, {navName: 'a'}]
// `checkRefresh` reloads the home screen.
const options = {onOrderChanged: jest.fn(), checkRefresh: jest.fn()}
beforeEach(() => jest.clearAllMocks())

test('a member’s own home screen is saved unless it is empty', () => {
  arrangeHome(previous, portals, options)
  expect(Rex.orderChanged).toHaveBeenCalledWith(portals, previous)
  expect(Database.userCustomizedHomeScreen).toHaveBeenCalled()

  arrangeHome(previous, [], options)
  expect(Rex.orderChanged).toHaveBeenCalledTimes(1)
  expect(options.checkRefresh).toHaveBeenCalledTimes(2)
  expect(options.onOrderChanged).not.toHaveBeenCalled()
})

test('changes to a home screen that isn’t the member’s own are only reported to the caller', () => {
  arrangeHome(previous, portals, {...options, updateUserPortals: false})
  arrangeHome(previous, [], {...options, updateUserPortals: false})
  expect(options.onOrderChanged.mock.calls).toEqual([[portals, previous]])
  expect(Rex.orderChanged).not.toHaveBeenCalled()
  expect(Database.userCustomizedHomeScreen).not.toHaveBeenCalled()
})
