import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'

/**
 * Ends the sign-in and starts the program anew, which forgets all it held; a farewell is read before. Gives false when
 * the person stays signed in, which they are told.
 */
export async function signOut(farewell?: string) {
  Rex.setLoginStatus(false)
  try {
    await Database.logoutUser()
  } catch (error) {
    Rex.setLoginStatus(true)
    Util.alert(`Error: ${error}`)
    return false
  }
  if (farewell) Util.alert(farewell, undefined, [{text: 'OK', onPress: Util.reloadApp}])
  else Util.reloadApp()
  return true
}
