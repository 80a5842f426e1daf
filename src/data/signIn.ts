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

let pendingSignIns = 0

/** Counts a sign-in as pending while it runs, so that `onSignedOut` doesn't take the change of user for a sign-out. */
async function trackSignIn(credential: Promise<UserCredential>) {
  pendingSignIns++
  try {
    return await credential
  } finally {
    pendingSignIns--
  }
}

export const createAccount = (email: string, password: string) =>
  trackSignIn(createUserWithEmailAndPassword(getAuth(), email, password))
export const signIn = (email: string, password: string) =>
  trackSignIn(signInWithEmailAndPassword(getAuth(), email, password))
/** For people whom the server has authenticated in another way. */
export const signInWithToken = (token: string) => trackSignIn(signInWithCustomToken(getAuth(), token))

/** Resolves to whether a user is signed in, once the stored session has been restored. */
export const onAuthStateChanged = () =>
  new Promise<boolean>(resolve => listen(getAuth(), user => resolve(user !== null)))

/**
 * Calls back when the user's session ends, also if the server or another tab ended it. A change of user in another tab
 * counts, too, since this tab sometimes gets no notification of the sign-out in between. Also calls back once if
 * nobody is signed in when the listening begins.
 */
export function onSignedOut(callback: () => void) {
  let lastUID: string | undefined
  return listen(getAuth(), user => {
    const isOtherUser = lastUID !== undefined && lastUID !== user?.uid && pendingSignIns === 0
    if (!user || isOtherUser) callback()
    lastUID = user?.uid
  })
}

/**
 * Error codes of sessions that have ended for good. Firebase doesn't sign the user out after these errors, and its
 * database client would retry forever.
 */
const endedSessionCodes = ['auth/invalid-refresh-token', 'auth/invalid-user-token', 'auth/project-number-mismatch']

/** A new token for the signed-in user. If it is refused for good, the user is signed out. */
export async function refreshIDToken() {
  const user = getUser()
  if (!user) throw new Error('Nobody is signed in.')
  try {
    return await user.getIdToken(true)
  } catch (error) {
    if (error instanceof FirebaseError && endedSessionCodes.includes(error.code)) await logoutUser()
    throw error
  }
}

/** The credential for reauthentication, before a change of e-mail or password. */
export const getUserCredential = (password: string) =>
  EmailAuthProvider.credential(getAuth().currentUser?.email ?? '', password)

export const logoutUser = () => signOut(getAuth())

export async function sendPasswordResetEmail(email?: string) {
  await sendReset(getAuth(), email || getAuth().currentUser?.email || '')
}
