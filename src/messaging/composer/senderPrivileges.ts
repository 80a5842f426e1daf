import {Rex} from '#/services/Rex'

/** Further privileges of the sender, as far as the app uses these features. */
export function senderPrivileges() {
  const privileges = Rex.getSessionMemory('adminPrivileges') ?? []
  const {textMessagingEnabled, phoneCallsEnabled} = Rex.getConfig() ?? {}
  const canUsePhones = privileges.includes('TextAndCall')
  return {
    canManageUsers: privileges.includes('ManageUsers'),
    canText: canUsePhones && Boolean(textMessagingEnabled),
    canCall: canUsePhones && Boolean(phoneCallsEnabled),
  }
}
