const messagesByCode: Record<string, string> = {
  'auth/network-request-failed': "You seem to be offline. Please try again once you're connected.",
  // The sign-in service limits new accounts per network and hour. A whole school that signs up on one evening exceeds
  // that.
  'auth/quota-exceeded':
    'Many people are signing up on this network right now. Please turn off Wi-Fi and try again, or come back in an hour.',
  'auth/too-many-requests': 'There were too many tries. Please wait a few minutes, and then try again.',
}

/** Why signing in failed: a text of our own, or else the message of the sign-in service. */
export function signInFailure(error: unknown): {code?: string; message?: string} {
  const {code, message} = Object(error)
  return {code, message: messagesByCode[code] ?? message}
}
