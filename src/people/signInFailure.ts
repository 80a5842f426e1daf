const inOurWords: Record<string, string> = {
  'auth/network-request-failed': "You seem to be offline. Please try again once you're connected.",
  // The service limits new accounts per network and hour: a whole school signing up on one evening exceeds that.
  'auth/quota-exceeded':
    'Many people are signing up on this network right now. Please turn off Wi-Fi and try again, or come back in an hour.',
  'auth/too-many-requests': 'There were too many tries. Please wait a few minutes, and then try again.',
}

/** What went wrong, in the sign-in service's own words as far as they are for people. */
export function signInFailure(error: unknown): {code?: string; message?: string} {
  const {code, message} = Object(error)
  return {code, message: inOurWords[code] ?? message}
}
