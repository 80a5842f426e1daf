import {Database} from '#/services/Database'
import {useLive} from '#/ui/reading'

/**
 * The new e-mail address of an invitation that was corrected after it was sent. Undefined if the last e-mail went to
 * the current address.
 */
export function useUnsentEmail(invitationKey = '') {
  const current = useLive(show => Database.subscribeToInvitedAddress(invitationKey, show), [invitationKey])
  const lastMailed = useLive(show => Database.subscribeToMailedAddress(invitationKey, show), [invitationKey])
  const isUnsent = current.value && lastMailed.value && current.value.toLowerCase() !== lastMailed.value.toLowerCase()
  return isUnsent ? current.value : undefined
}
