/** Whether this browser keeps a sign-in, told without the accounts' code: that one stores it under this name. */
export function mayBeSignedIn() {
  try {
    return Object.keys(localStorage).some(key => key.startsWith('firebase:authUser:'))
  } catch {
    // Where a browser lets no page store anything, nobody stays signed in.
    return false
  }
}
