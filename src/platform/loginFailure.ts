import {signInFailure} from '#/people/signInFailure'

/** The alert after a failed login to the platform. */
export function loginFailure(error: unknown, email: string) {
  const {code, message} = signInFailure(error)
  switch (code) {
    case 'auth/invalid-email':
      return {
        title: 'Hmm...',
        message: `It looks like "${email}" is not a real email. Double check that and try again.`,
      }
    case 'auth/wrong-password':
      return {
        title: 'Wrong password',
        message: `Sorry! You've created an account with "${email}" previously, but that was the wrong password for it 😕`,
      }
    case 'auth/user-not-found':
      return {
        title: 'No account with that email',
        message: `Sorry! We don't yet have an account with "${email}" 😕  To create an account, go back and join or make a spot.`,
      }
    case 'auth/too-many-requests':
      return {title: 'Login failed 😕', message}
    default:
      return {title: 'Login failed 😕', message: 'Double-check your email and password and then try again.'}
  }
}
