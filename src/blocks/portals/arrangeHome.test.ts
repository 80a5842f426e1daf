import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {arrangeHome} from './arrangeHome'

jest.mock('#/services/Database', () => ({Database: {userCustomizedHomeScreen: jest.fn(async () => {})}}))
jest.mock('#/services/Rex', () => ({Rex: {orderChanged: jest.fn()}}))

const shown = [{navName: 'a'}, {navName: 'b'}]
const portals = [{navName: 'b'}, {navName: 'a'}]
const owner = {onOrderChanged: jest.fn(), checkRefresh: jest.fn()}
beforeEach(() => jest.clearAllMocks())

test('a member’s own home screen is saved unless it is empty', () => {
  arrangeHome(shown, portals, owner)
  expect(Rex.orderChanged).toHaveBeenCalledWith(portals, shown)
  expect(Database.userCustomizedHomeScreen).toHaveBeenCalled()

  arrangeHome(shown, [], owner)
  expect(Rex.orderChanged).toHaveBeenCalledTimes(1)
  expect(owner.checkRefresh).toHaveBeenCalledTimes(2)
  expect(owner.onOrderChanged).not.toHaveBeenCalled()
})

test('changes to another home screen are only reported', () => {
  arrangeHome(shown, portals, {...owner, updateUserPortals: false})
  arrangeHome(shown, [], {...owner, updateUserPortals: false})
  expect(owner.onOrderChanged.mock.calls).toEqual([[portals, shown]])
  expect(Rex.orderChanged).not.toHaveBeenCalled()
  expect(Database.userCustomizedHomeScreen).not.toHaveBeenCalled()
})
