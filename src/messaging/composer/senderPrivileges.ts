import {Rex} from '#/services/Rex'

/**
 * Whether the sender of a notification may also manage members, send texts and make calls. Texts and calls must be
 * enabled in the app, too.
 */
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
