import {
  EmailAuthProvider,
  onAuthStateChanged as listen,
  sendPasswordResetEmail as sendReset,
  signOut,
} from 'firebase/auth'
import {auth} from './backend'

export const getAuth = () => auth
export const getUser = () => auth.currentUser
export const getUserID = () => auth.currentUser?.uid

/** Whether somebody is signed in, as first known after the kept sign-in was restored. */
export const onAuthStateChanged = () => new Promise<boolean>(resolve => listen(auth, user => resolve(user !== null)))

/** Proof of the password, for a change of e-mail or password. */
export const getUserCredential = (password: string) =>
  EmailAuthProvider.credential(auth.currentUser?.email ?? '', password)

export const logoutUser = () => signOut(auth)

export async function sendPasswordResetEmail(email?: string) {
  await sendReset(auth, email || auth.currentUser?.email || '')
}
