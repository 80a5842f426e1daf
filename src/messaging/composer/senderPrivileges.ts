import {Rex} from '#/services/Rex'

/** Further privileges of the sender, as far as the app uses these features. */
export function senderPrivileges() {
  const privileges = Rex.getSessionMemory('adminPrivileges') ?? []
  const {textMessagingEnabled, phoneCallsEnabled} = Rex.getConfig() ?? {}
  const usesPhones = privileges.includes('TextAndCall')
  return {
    managesUsers: privileges.includes('ManageUsers'),
    texts: usesPhones && Boolean(textMessagingEnabled),
    calls: usesPhones && Boolean(phoneCallsEnabled),
  }
}
