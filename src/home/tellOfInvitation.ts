import {setURLQueryString} from '#/device/pageAddress'
import {signOut} from '#/people/signOut'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import type {AlertContent} from '#/ui/AlertModal'

let asked = ''

/** Somebody may follow the link of their invitation while another person is signed in: then offers to sign out. */
export async function tellOfInvitation(show: (alert: AlertContent) => void) {
  const [code, account] = [Database.mailedCode(), Firebase.getUser()?.email]
  // Asked only once: after it was used, the server counts the code as a wrong one.
  if (!code || !account || code === asked) return
  asked = code
  const {user} = await Database.getUserFromInvitationCode(code)
  if (!user?.email || user.email.toLowerCase() === account.toLowerCase()) return
  show({
    title: 'Invitation found for a different email',
    message: `You're currently signed in with ${account}, but this invitation is for ${user.email}. To join with it, sign out first.`,
    cancel: {text: 'Cancel'},
    confirm: {
      text: 'Sign out',
      onPress: () => {
        // Signing out restarts the program, which reads the invitation from the address.
        setURLQueryString(`?app=${School.getDatabaseAppID()}#invitation=${code}`)
        void signOut()
      },
    },
  })
}
