/** Whether this browser stores a sign-in. Looks for the key of the sign-in service, whose code is large. */
export function mayBeSignedIn() {
  try {
    return Object.keys(localStorage).some(key => key.startsWith('firebase:authUser:'))
  } catch {
    // If the browser forbids storing anything, there is no sign-in either.
    return false
  }
}
