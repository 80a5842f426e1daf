import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {signOut} from './signOut'

jest.mock('#/data/backend', () => ({}))

test('if signing out fails, an alert says so, and the user stays signed in', async () => {
  Rex.setLoginStatus(true)
  jest.spyOn(Database, 'logoutUser').mockRejectedValue(new Error('offline'))
  const alert = jest.spyOn(Util, 'alert').mockReturnValue(undefined)
  const reload = jest.spyOn(Util, 'reloadApp').mockReturnValue(undefined)

  expect(await signOut()).toBe(false)
  expect(Rex.getLoginStatus()).toBe(true)
  expect(alert).toHaveBeenCalledWith('Error: Error: offline')
  expect(reload).not.toHaveBeenCalled()
})
