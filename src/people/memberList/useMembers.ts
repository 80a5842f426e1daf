import {useCallback, useEffect, useEffectEvent, useMemo, useState} from 'react'
import type {ListedMember} from '#/core/records'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'
import {inOrder, isKnown} from './chooseMembers'

/** The invited people, if the viewer may see them. */
async function readInvited() {
  const privileges = await Database.fetchUserPrivileges(false)
  return privileges?.ManageUsers ? Database.fetchAllUserInvitations() : null
}

async function readEverybody() {
  const [members, invited] = await Promise.all([Database.fetchAllUsers(), readInvited()])
  return {members: members ?? [], invitations: invited ?? []}
}

type Options = {
  generation?: number
  onlyTypes?: Record<string, boolean>
  hideInvitations?: boolean
  hideDemoAccount?: boolean
  hideUnknownUsers?: boolean
  hideEmails?: boolean
}

/** Everybody the list could show. A change on a member's page is applied here, without reading again. */
export function useMembers({
  generation = 0,
  onlyTypes,
  hideInvitations,
  hideDemoAccount,
  hideUnknownUsers,
  hideEmails,
}: Options) {
  const reading = useRead(readEverybody, [])
  const readAgain = useEffectEvent(() => void reading.again())
  useEffect(() => {
    if (generation > 0) readAgain()
  }, [generation])
  const [changed, setChanged] = useState<Record<string, ListedMember | null>>({})

  const entries = useMemo(() => {
    const {members = [], invitations = []} = reading.value ?? {}
    const shown = members.filter(
      member =>
        !(hideDemoAccount && member.uid === Glob.get('demoAccountUserID')) &&
        (isKnown(member) || !hideUnknownUsers) &&
        (!onlyTypes || onlyTypes[member.type ?? '']),
    )
    const everybody = hideInvitations ? shown : [...shown, ...invitations]
    return inOrder(
      everybody.flatMap(user => (user.uid in changed ? (changed[user.uid] ?? []) : user)),
      hideEmails,
    )
  }, [reading.value, changed, onlyTypes, hideInvitations, hideDemoAccount, hideUnknownUsers, hideEmails])

  const onUserUpdated = useCallback((user: ListedMember) => setChanged(others => ({...others, [user.uid]: user})), [])
  const onUserDeleted = useCallback((uid: string) => setChanged(others => ({...others, [uid]: null})), [])

  const hasInvitations = !hideInvitations && Boolean(reading.value?.invitations.length)
  return {reading, entries, hasInvitations, onUserUpdated, onUserDeleted}
}

/** How members pay, by their number at the processor; only for whoever may know. */
export function usePaymentMethods(isWanted: boolean) {
  const {commerceEnabled, commerceBillingEnabled} = Rex.getConfig() ?? {}
  const isOn = Boolean(isWanted && commerceEnabled && commerceBillingEnabled)
  const reading = useRead(async () => {
    if (!isOn || !(await Database.fetchUserPrivileges(false))?.Commerce) return
    return (await Database.stripeConnectedAccountFetchCustomersDefaultPaymentMethods()).customers
  }, [isOn])
  return reading.value
}
