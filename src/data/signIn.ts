import {FirebaseError} from 'firebase/app'
import {
  createUserWithEmailAndPassword,
  EmailAuthProvider,
  onAuthStateChanged as listen,
  sendPasswordResetEmail as sendReset,
  signInWithCustomToken,
  signInWithEmailAndPassword,
  signOut,
  type UserCredential,
} from 'firebase/auth'
import {getAuth} from './backend'

export {getAuth}

export const getUser = () => getAuth().currentUser
export const getUserID = () => getAuth().currentUser?.uid

let signingIn = 0

/** Signs in. `onSignedOut` ignores a change of person that was made here. */
async function here(credential: Promise<UserCredential>) {
  signingIn++
  try {
    return await credential
  } finally {
    signingIn--
  }
}

export const createAccount = (email: string, password: string) =>
  here(createUserWithEmailAndPassword(getAuth(), email, password))
export const signIn = (email: string, password: string) => here(signInWithEmailAndPassword(getAuth(), email, password))
/** For people whom the server knows from elsewhere. */
export const signInWithToken = (token: string) => here(signInWithCustomToken(getAuth(), token))

/** Whether somebody is signed in, as first known after the kept sign-in was restored. */
export const onAuthStateChanged = () =>
  new Promise<boolean>(resolve => listen(getAuth(), user => resolve(user !== null)))

/**
 * Calls back when the sign-in ends, also when the service or another window ended it. In another window somebody else
 * may have signed in before this one hears of it.
 */
export function onSignedOut(callback: () => void) {
  let last: string | undefined
  return listen(getAuth(), user => {
    const isOther = last !== undefined && last !== user?.uid && signingIn === 0
    if (!user || isOther) callback()
    last = user?.uid
  })
}

/** What the service says of a sign-in that has ended for good. The client itself would ask again for ever. */
const lost = ['auth/invalid-refresh-token', 'auth/invalid-user-token', 'auth/project-number-mismatch']

/** A new token of whoever is signed in. One that is refused for good ends the sign-in. */
export async function fetchToken() {
  const user = getUser()
  if (!user) throw new Error('Nobody is signed in.')
  try {
    return await user.getIdToken(true)
  } catch (error) {
    if (error instanceof FirebaseError && lost.includes(error.code)) await logoutUser()
    throw error
  }
}

/** Proof of the password, for a change of e-mail or password. */
export const getUserCredential = (password: string) =>
  EmailAuthProvider.credential(getAuth().currentUser?.email ?? '', password)

export const logoutUser = () => signOut(getAuth())

export async function sendPasswordResetEmail(email?: string) {
  await sendReset(getAuth(), email || getAuth().currentUser?.email || '')
}
