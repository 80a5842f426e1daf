import {Rex} from '#/services/Rex'

/** What else the sender of a notification may do. Texts and calls must also be enabled in the app. */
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
