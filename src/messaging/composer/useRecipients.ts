import {useState} from 'react'
import {fullName} from '#/core/names'
import {useNames} from '#/people/useNames'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {allOf, useRead} from '#/ui/reading'
import {audienceSentence, choicesOf, countRecipients, permittedAudience} from './audience'
import type {Draft} from './notification'

async function readChoices(tickedGroups: string[]) {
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
    tickedGroups,
    accountTypes,
    olderAccountTypes: accountTypes ? [] : Object.keys((await Database.getAllDefaultPortals()) ?? {}),
  })
}

export type Recipients = ReturnType<typeof useRecipients>

/**
 * The possible and the selected recipients of a notification, and their number, which is unknown until everything has
 * loaded.
 */
export function useRecipients({notification, limits}: Draft) {
  const [original] = useState(notification.audience)
  const reading = useRead(() => readChoices(original.groups), [original])
  const named = original.users
  const members = useRead(() => Database.fetchAllUsersAnonymized(named.length > 0 ? named : undefined), [named])
  const names = useNames(named)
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
    isNamed: named.length > 0,
    sentence:
      named.length > 0
        ? named.map(uid => fullName(names[uid]) || 'Unknown User').join(', ')
        : choices
          ? audienceSentence(audience, on, choices)
          : '',
  }
}
