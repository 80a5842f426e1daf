import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'

/**
 * Signs the user out and reloads the app, which clears everything in memory. `message` is shown before reloading. If
 * signing out fails, an alert says so, and the result is false.
 */
export async function signOut(message?: string) {
  Rex.setLoginStatus(false)
  try {
    await Database.logoutUser()
  } catch (error) {
    Rex.setLoginStatus(true)
    Util.alert(`Error: ${error}`)
    return false
  }
  if (message) Util.alert(message, undefined, [{text: 'OK', onPress: Util.reloadApp}])
  else Util.reloadApp()
  return true
}
