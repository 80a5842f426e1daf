import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'

/** Whether somebody may change to a guarded account type. Only the server knows its passcode; a refusal is told. */
export async function unlockAccountType(key: string, passcode: string) {
  try {
    const {success, message} = await Database.tryToUnlockAccountType(key, passcode)
    if (success) return true
    const sentence = 'Try a different passcode to access that secure account type.'
    Util.alert('Failed to save your changes', message || sentence)
  } catch {
    Util.alert('Something went wrong, sorry!', 'Double-check your account type passcode and try again.')
  }
  return false
}

/** Gives the signed-in member the home screen that others of this type start with. */
export async function resetHomeScreen(key: string) {
  const portals = await Database.getDefaultPortalMetadata(key)
  // First, or the open home screen would restore the portals of the old type.
  Rex.setUserType(key)
  Rex.updateHome(portals)
  await Database.giveUserPortals(portals)
}
