/** Whether this browser stores a sign-in. Looks for the key of the sign-in service, whose code is large. */
export function mayBeSignedIn() {
  try {
    return Object.keys(localStorage).some(key => key.startsWith('firebase:authUser:'))
  } catch {
    // Where a browser lets no page store anything, nobody stays signed in.
    return false
  }
}
