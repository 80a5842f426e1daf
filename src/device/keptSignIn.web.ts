/** Whether this browser keeps a sign-in, told without the accounts' code: that one stores it under this name. */
export const mayBeSignedIn = () => Object.keys(localStorage).some(key => key.startsWith('firebase:authUser:'))
