import {useCallback, useMemo, useRef, useState} from 'react'
import type {ListedMember} from '#/core/records'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'
import {useWhen} from '#/ui/useWhen'
import {inOrder, isKnown} from './chooseMembers'

/** Invitations, if the viewer may see them. */
async function readInvited() {
  const privileges = await Database.fetchUserPrivileges(false)
  return privileges?.ManageUsers ? Database.fetchAllUserInvitations() : null
}

async function readEverybody() {
  const [members, invited] = await Promise.all([Database.fetchAllUsers(), readInvited()])
  return {members: members ?? [], invitations: invited ?? []}
}

export type Listed = {
  /** Incremented to read the members again. Search and filters stay. */
  generation?: number
  hideInvitations?: boolean
  hideDemoAccount?: boolean
  /** Hides members who have neither a readable e-mail address nor a name. */
  hideUnknownUsers?: boolean
  /** Lists only members whose account type is true here. */
  onlyTypes?: Record<string, boolean>
  /** E-mail addresses are neither shown nor searched. */
  hideEmails?: boolean
}

/** Members that were changed on their own screens. Removed ones are null. */
type Changes = Record<string, ListedMember | null>

/**
 * All members and invitations that can be listed. Changes made on a member's screen are applied here, without reading
 * the list again.
 */
export function useMembers({
  generation = 0,
  onlyTypes,
  hideInvitations,
  hideDemoAccount,
  hideUnknownUsers,
  hideEmails,
}: Listed) {
  const [changed, setChanged] = useState<Changes>({})
  const newest = useRef(changed)
  const reading = useRead(async () => {
    const known = newest.current
    return {...(await readEverybody()), known}
  }, [])
  useWhen(generation, () => void reading.refetch())
  const [reloads, setReloads] = useState(0)
  useWhen(reloads, () => void reading.refetchSilently())

  const entries = useMemo(() => {
    const {members = [], invitations = [], known = {}} = reading.value ?? {}
    // Older changes are part of what was read, which may also include later changes by other admins.
    const isNewer = (uid: string) => uid in changed && changed[uid] !== known[uid]
    const shown = members.filter(
      member =>
        !(hideDemoAccount && member.uid === Glob.get('demoAccountUserID')) &&
        (isKnown(member) || !hideUnknownUsers) &&
        (!onlyTypes || onlyTypes[member.type ?? '']),
    )
    const everybody = hideInvitations ? shown : [...shown, ...invitations]
    return inOrder(
      everybody.flatMap(user => (isNewer(user.uid) ? (changed[user.uid] ?? []) : user)),
      hideEmails,
    )
  }, [reading.value, changed, onlyTypes, hideInvitations, hideDemoAccount, hideUnknownUsers, hideEmails])

  const change = useCallback((uid: string, user: ListedMember | null) => {
    newest.current = {...newest.current, [uid]: user}
    setChanged(newest.current)
  }, [])
  const onUserUpdated = useCallback((user: ListedMember) => change(user.uid, user), [change])
  const onUserDeleted = useCallback(
    (uid: string, removal?: Promise<unknown>) => {
      change(uid, null)
      // The record was already gone when its screen opened. An invited person may have become a member, so read the
      // list again.
      if (!removal) setReloads(count => count + 1)
    },
    [change],
  )

  const hasInvitations = !hideInvitations && Boolean(reading.value?.invitations.length)
  return {reading, entries, hasInvitations, onUserUpdated, onUserDeleted}
}

/**
 * Payment methods by the member's customer ID at the payment processor. Undefined if the viewer may not see payments.
 */
export function usePaymentMethods(isWanted: boolean) {
  const {commerceEnabled, commerceBillingEnabled} = Rex.getConfig() ?? {}
  const isOn = Boolean(isWanted && commerceEnabled && commerceBillingEnabled)
  const reading = useRead(async () => {
    if (!isOn || !(await Database.fetchUserPrivileges(false))?.Commerce) return
    return (await Database.stripeConnectedAccountFetchCustomersDefaultPaymentMethods()).customers
  }, [isOn])
  return reading.value
}
