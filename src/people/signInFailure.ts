const offline = "You seem to be offline. Please try again once you're connected."

/** What went wrong, in the sign-in service's own words as far as they are for people. */
export function signInFailure(error: unknown): {code?: string; message?: string} {
  const {code, message} = Object(error)
  return {code, message: code === 'auth/network-request-failed' ? offline : message}
}
