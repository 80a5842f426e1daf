import {Database} from '#/services/Database'
import {useLive} from '#/ui/reading'

/**
 * The new e-mail address of an invitation that was corrected after it was sent. Undefined if the last e-mail went to
 * the current address.
 */
export function useUnsentEmail(invitationKey = '') {
  const to = useLive(show => Database.subscribeToInvitedAddress(invitationKey, show), [invitationKey])
  const last = useLive(show => Database.subscribeToMailedAddress(invitationKey, show), [invitationKey])
  const isUnsent = to.value && last.value && to.value.toLowerCase() !== last.value.toLowerCase()
  return isUnsent ? to.value : undefined
}
