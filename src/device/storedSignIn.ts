/** Whether a user may be signed in. On phones, only the sign-in service's code can tell, so the app has to load it. */
export const mayBeSignedIn = () => true
