import {useState} from 'react'
import {fullName} from '#/core/names'
import {useNames} from '#/people/useNames'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {combineReads, useRead} from '#/ui/reading'
import {audienceSentence, choicesOf, countRecipients, permittedAudience} from './audience'
import type {Draft} from './notification'

async function readChoices(selectedGroups: string[]) {
  const [privileges, groups, groupOrder, accountTypes] = await Promise.all([
    // `false`: as stored, not as a list of keys, since it matters whom the sender may notify.
    Database.fetchUserPrivileges(false),
    Database.getAllUserGroups(),
    Database.getAllUserGroupsDisplayOrder(),
    Database.fetchAllAccountTypeDetails(),
  ])
  return choicesOf({
    privilege: privileges?.PushNotifications,
    // With this setting, a sender's privilege can be restricted to some account types and groups.
    granularSecurityEnabled: Rex.getConfig()?.granularSecurityEnabled,
    groups,
    groupOrder,
    selectedGroups,
    accountTypes,
    // In older apps, only the lists of default screens tell which account types there are.
    legacyAccountTypes: accountTypes ? [] : Object.keys((await Database.getAllDefaultPortals()) ?? {}),
  })
}

export type Recipients = ReturnType<typeof useRecipients>

/**
 * The account types and groups that the sender may select, the selected ones, and how many people will get the
 * notification. That number is 0 until `isLoaded`.
 */
export function useRecipients({notification, limits}: Draft) {
  const [original] = useState(notification.audience)
  const choicesRead = useRead(() => readChoices(original.groups), [original])
  const namedUsers = original.users
  const members = useRead(
    () => Database.fetchAllUsersAnonymized(namedUsers.length > 0 ? namedUsers : undefined),
    [namedUsers],
  )
  const names = useNames(namedUsers)
  const invitations = useRead(() => Database.checkIfPendingUserInvitationsExist(), [])

  const choices = choicesRead.value
  const hasInvitations = invitations.value ?? false
  const isRestricted = choices?.isRestricted ?? false
  // Which criteria limit the recipients. A restricted sender must always select account types and groups.
  const effectiveLimits = {
    accountTypes: isRestricted || limits.accountTypes,
    groups: isRestricted || limits.groups,
    invitationStatus: limits.invitationStatus ?? (isRestricted && hasInvitations),
  }
  const audience = choices ? permittedAudience(notification.audience, choices) : notification.audience
  const isLoaded = choices !== undefined && members.value !== undefined

  return {
    wait: combineReads([choicesRead, members]),
    isLoaded,
    choices,
    hasInvitations,
    audience,
    effectiveLimits,
    count: isLoaded
      ? countRecipients(
          members.value ?? {},
          {audience, limits: effectiveLimits, appHasGroups: choices.appHasGroups},
          notification.deliveryMethod,
        )
      : {all: 0, invited: 0, byPhone: 0},
    hasNamedUsers: namedUsers.length > 0,
    sentence:
      namedUsers.length > 0
        ? namedUsers.map(uid => fullName(names[uid]) || 'Unknown User').join(', ')
        : choices
          ? audienceSentence(audience, effectiveLimits, choices)
          : '',
  }
}
