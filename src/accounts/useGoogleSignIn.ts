import {fetchSignInMethodsForEmail} from 'firebase/auth'
import {Firebase} from '#/services/Firebase'
import {useRead} from '#/ui/reading'

/** Whether the person with this address signs in with Google; false until that is known. */
export function useGoogleSignIn(email = '') {
  const {value = []} = useRead(
    async () => (email ? fetchSignInMethodsForEmail(Firebase.getAuth(), email) : []),
    [email],
  )
  return value.includes('google.com')
}
