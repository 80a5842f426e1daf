/**
 * Whether it is possible that a user is signed in. On phones, only the sign-in service's code knows whether that is so,
 * and the app always loads it.
 */
export const mayBeSignedIn = () => true
