import {Database} from '#/services/Database'
import {useLive} from '#/ui/reading'

/**
 * The e-mail address of an invitation, if an admin has corrected it since the last e-mail was sent. Undefined if that
 * e-mail went to the current address.
 */
export function useUnmailedAddress(invitationKey = '') {
  const current = useLive(show => Database.subscribeToInvitedAddress(invitationKey, show), [invitationKey])
  const lastMailed = useLive(show => Database.subscribeToMailedAddress(invitationKey, show), [invitationKey])
  const isUnsent = current.value && lastMailed.value && current.value.toLowerCase() !== lastMailed.value.toLowerCase()
  return isUnsent ? current.value : undefined
}
