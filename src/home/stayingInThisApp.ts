import {School} from '#/services/School'

/** A home screen stays below when another app is opened: what it finishes late must not end up in that one. */
export function stayingInThisApp() {
  const appID = School.getDatabaseAppID()
  return () => School.getDatabaseAppID() === appID
}
