import {School} from '#/services/School'

/**
 * Returns a function that checks whether this app is still the current one. The home screen stays mounted while another
 * app is open. What it has loaded must not be stored or shown in the other app.
 */
export function rememberCurrentApp() {
  const appID = School.getDatabaseAppID()
  return () => School.getDatabaseAppID() === appID
}
