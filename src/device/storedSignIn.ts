/**
 * Whether it is possible that a user is signed in. Always true on phones: only the sign-in service's code knows the
 * answer, and phones always load this code.
 */
export const mayBeSignedIn = () => true
