/** On a phone only the accounts' own code can tell whether somebody is still signed in. */
export const mayBeSignedIn = () => true
