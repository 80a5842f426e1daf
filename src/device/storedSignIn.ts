/** On phones, only the sign-in service's code can tell whether a user is signed in. */
export const mayBeSignedIn = () => true
