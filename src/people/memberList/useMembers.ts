import {useCallback, useMemo, useRef, useState} from 'react'
import type {ListedMember} from '#/core/records'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'
import {useWhen} from '#/ui/useWhen'
import {isIdentifiable, sortedEntries} from './filterMembers'

/** Invitations, if the viewer may see them. */
async function readInvitations() {
  // `false` returns the privileges as a map instead of a list.
  const privileges = await Database.fetchUserPrivileges(false)
  return privileges?.ManageUsers ? Database.fetchAllUserInvitations() : null
}

async function readMembersAndInvitations() {
  const [members, invitations] = await Promise.all([Database.fetchAllUsers(), readInvitations()])
  return {members: members ?? [], invitations: invitations ?? []}
}

export type MemberOptions = {
  /** Incremented to read the members again. Search and filters stay. */
  generation?: number
  hideInvitations?: boolean
  hideDemoAccount?: boolean
  /** Hides members without an e-mail address or, if the viewer may not see addresses, without a name. */
  hideUnknownUsers?: boolean
  /** Lists only members whose account type is true here. */
  onlyTypes?: Record<string, boolean>
  /** E-mail addresses are neither shown nor searched. */
  hideEmails?: boolean
}

/** The latest records of members who were changed in the member editor, by ID. Null for removed members. */
type Changes = Record<string, ListedMember | null>

/**
 * All members and invitations that can be listed. Changes made in the member editor are applied here, without reading
 * the list again.
 */
export function useMembers({
  generation = 0,
  onlyTypes,
  hideInvitations,
  hideDemoAccount,
  hideUnknownUsers,
  hideEmails,
}: MemberOptions) {
  const [changes, setChanges] = useState<Changes>({})
  const latestChanges = useRef(changes)
  const reading = useRead(async () => {
    const appliedChanges = latestChanges.current
    return {...(await readMembersAndInvitations()), appliedChanges}
  }, [])
  useWhen(generation, () => void reading.refetch())
  const [reloadCount, setReloadCount] = useState(0)
  useWhen(reloadCount, () => void reading.refetchSilently())

  const entries = useMemo(() => {
    const {members = [], invitations = [], appliedChanges = {}} = reading.value ?? {}
    // A change that was made before the last reading is already in the list that was read. That list may also include
    // later changes by other admins, so it takes precedence.
    const isNewer = (uid: string) => uid in changes && changes[uid] !== appliedChanges[uid]
    const listedMembers = members.filter(
      member =>
        !(hideDemoAccount && member.uid === Glob.get('demoAccountUserID')) &&
        (isIdentifiable(member) || !hideUnknownUsers) &&
        (!onlyTypes || onlyTypes[member.type ?? '']),
    )
    const everybody = hideInvitations ? listedMembers : [...listedMembers, ...invitations]
    return sortedEntries(
      everybody.flatMap(user => (isNewer(user.uid) ? (changes[user.uid] ?? []) : user)),
      hideEmails,
    )
  }, [reading.value, changes, onlyTypes, hideInvitations, hideDemoAccount, hideUnknownUsers, hideEmails])

  const changeMember = useCallback((uid: string, user: ListedMember | null) => {
    latestChanges.current = {...latestChanges.current, [uid]: user}
    setChanges(latestChanges.current)
  }, [])
  const onUserUpdated = useCallback((user: ListedMember) => changeMember(user.uid, user), [changeMember])
  const onUserDeleted = useCallback(
    (uid: string, removal?: Promise<unknown>) => {
      changeMember(uid, null)
      // Without `removal`, the editor found that the record no longer exists. If it was an invitation, the invited
      // person may have become a member, so read the list again.
      if (!removal) setReloadCount(count => count + 1)
    },
    [changeMember],
  )

  const hasInvitations = !hideInvitations && Boolean(reading.value?.invitations.length)
  return {reading, entries, hasInvitations, onUserUpdated, onUserDeleted}
}

/**
 * The members' default payment methods, by customer ID at the payment processor. Undefined if the viewer may not see
 * payments.
 */
export function usePaymentMethods(isRequested: boolean) {
  const {commerceEnabled, commerceBillingEnabled} = Rex.getConfig() ?? {}
  const isEnabled = Boolean(isRequested && commerceEnabled && commerceBillingEnabled)
  const reading = useRead(async () => {
    if (!isEnabled || !(await Database.fetchUserPrivileges(false))?.Commerce) return
    return (await Database.stripeConnectedAccountFetchCustomersDefaultPaymentMethods()).customers
  }, [isEnabled])
  return reading.value
}
