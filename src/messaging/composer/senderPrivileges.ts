import {Rex} from '#/services/Rex'

/** The sender's other privileges that matter for a notification. Texts and calls must also be enabled in the app. */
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
