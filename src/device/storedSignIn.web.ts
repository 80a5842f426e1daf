/**
 * Whether this browser stores a sign-in. Checks the storage key, so that the sign-in service's large code isn't loaded.
 */
export function mayBeSignedIn() {
  try {
    return Object.keys(localStorage).some(key => key.startsWith('firebase:authUser:'))
  } catch {
    // If the browser forbids storing anything, there is no sign-in either.
    return false
  }
}
