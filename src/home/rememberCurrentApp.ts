import {School} from '#/services/School'

/**
 * Returns a function that tells whether the current app is still the same. The home screen stays mounted while another
 * app is open, and its late results must not be stored there.
 */
export function rememberCurrentApp() {
  const appID = School.getDatabaseAppID()
  return () => School.getDatabaseAppID() === appID
}
