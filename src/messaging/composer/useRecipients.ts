import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {allOf, useRead} from '#/ui/reading'
import {audienceSentence, choicesOf, countRecipients, permittedAudience} from './audience'
import type {Draft} from './notification'

async function readChoices() {
  const [privileges, groups, groupOrder, accountTypes] = await Promise.all([
    Database.fetchUserPrivileges(false),
    Database.getAllUserGroups(),
    Database.getAllUserGroupsDisplayOrder(),
    Database.fetchAllAccountTypeDetails(),
  ])
  return choicesOf({
    right: privileges?.PushNotifications,
    granularSecurityEnabled: Rex.getConfig()?.granularSecurityEnabled,
    groups,
    groupOrder,
    accountTypes,
    olderAccountTypes: accountTypes ? [] : Object.keys((await Database.getAllDefaultPortals()) ?? {}),
  })
}

export type Recipients = ReturnType<typeof useRecipients>

/** Whom a draft may reach, whom it does reach, and how many they are. Nobody counts until all of that is known. */
export function useRecipients({notification, limits}: Draft) {
  const reading = useRead(readChoices, [])
  const members = useRead(() => Database.fetchAllUsersAnonymized(), [])
  const invitations = useRead(() => Database.checkIfPendingUserInvitationsExist(), [])

  const choices = reading.value
  const hasInvitations = invitations.value ?? false
  const isRestricted = choices?.isRestricted ?? false
  const on = {
    accountTypes: isRestricted || limits.accountTypes,
    groups: isRestricted || limits.groups,
    invitationStatus: limits.invitationStatus ?? (isRestricted && hasInvitations),
  }
  const audience = choices ? permittedAudience(notification.audience, choices) : notification.audience
  const isKnown = choices !== undefined && members.value !== undefined

  return {
    wait: allOf([reading, members]),
    isKnown,
    choices,
    hasInvitations,
    audience,
    limits: on,
    count: isKnown
      ? countRecipients(
          members.value ?? {},
          {audience, limits: on, appHasGroups: choices.appHasGroups},
          notification.deliveryMethod,
        )
      : {all: 0, invited: 0, byPhone: 0},
    sentence: choices ? audienceSentence(audience, on, choices) : '',
  }
}
