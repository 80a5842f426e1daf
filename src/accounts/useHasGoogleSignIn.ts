import {fetchSignInMethodsForEmail} from 'firebase/auth'
import {Firebase} from '#/services/Firebase'
import {useRead} from '#/ui/reading'

/** Whether the user with this e-mail address signs in with Google. False while that is unknown. */
export function useHasGoogleSignIn(email = '') {
  const {value = []} = useRead(
    async () => (email ? fetchSignInMethodsForEmail(Firebase.getAuth(), email) : []),
    [email],
  )
  return value.includes('google.com')
}
