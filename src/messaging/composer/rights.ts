import {Rex} from '#/services/Rex'

/** What the sender may do beside writing to members' inboxes, in an app that has a use for it. */
export function senderRights() {
  const privileges = Rex.getSessionMemory('adminPrivileges') ?? []
  const {textMessagingEnabled, phoneCallsEnabled} = Rex.getConfig() ?? {}
  const usesPhones = privileges.includes('TextAndCall')
  return {
    managesUsers: privileges.includes('ManageUsers'),
    texts: usesPhones && Boolean(textMessagingEnabled),
    calls: usesPhones && Boolean(phoneCallsEnabled),
  }
}
