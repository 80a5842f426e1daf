import {Database} from '#/services/Database'
import {useLive} from '#/ui/reading'

/** The address of an invitation that was corrected since the last mail; undefined when that one went there. */
export function useUnsentAddress(invitationKey = '') {
  const to = useLive(show => Database.subscribeToInvitedAddress(invitationKey, show), [invitationKey])
  const last = useLive(show => Database.subscribeToMailedAddress(invitationKey, show), [invitationKey])
  const isUnsent = to.value && last.value && to.value.toLowerCase() !== last.value.toLowerCase()
  return isUnsent ? to.value : undefined
}
