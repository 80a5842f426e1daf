import {replacePageURL} from '#/device/pageURL'
import {signOut} from '#/people/signOut'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import type {AlertContent} from '#/ui/AlertModal'

let checkedCode = ''

/** Offers to sign out if the user has opened the link of an invitation for another e-mail address. */
export async function offerSignOutForInvitation(showDialog: (alert: AlertContent) => void) {
  const [code, email] = [Database.invitationCodeInLink(), Firebase.getUser()?.email]
  const appID = School.getDatabaseAppID()
  // Ask only once about each invitation, not every time the home screen opens.
  if (!code || !email || code === checkedCode) return
  const {user} = await Database.getUserFromInvitationCode(code)
  checkedCode = code
  if (!user?.email || user.email.toLowerCase() === email.toLowerCase()) return
  showDialog({
    title: 'Invitation found for a different email',
    message: `You're currently signed in with ${email}, but this invitation is for ${user.email}. To join with it, sign out first.`,
    cancel: {text: 'Cancel'},
    confirm: {
      text: 'Sign out',
      onPress: () => {
        // Signing out restarts the app, which reads the invitation from the URL.
        replacePageURL(`?app=${appID}#invitation=${code}`)
        void signOut()
      },
    },
  })
}
