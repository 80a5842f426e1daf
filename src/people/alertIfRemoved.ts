import {Database} from '#/services/Database'
import {Util} from '#/services/Util'

/**
 * Alerts members if an admin has removed them from the app while it was open. Resolves to whether they were removed, or
 * to false if reading their record takes more than 3 seconds. Members without an e-mail address count as removed.
 */
export async function alertIfRemoved() {
  const isRemoved = await Promise.race([
    Database.fetchAllUserData().then(
      member => !member?.email,
      () => false,
    ),
    new Promise<boolean>(resolve => setTimeout(resolve, 3000, false)),
  ])
  if (isRemoved) {
    const explanation = 'You can join it again from its first screen.'
    Util.alert("You're no longer a member of this app", explanation, [{text: 'OK', onPress: Util.reloadApp}])
  }
  return isRemoved
}
