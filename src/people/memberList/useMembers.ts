import {useCallback, useMemo, useRef, useState} from 'react'
import type {ListedMember} from '#/core/records'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'
import {useWhen} from '#/ui/useWhen'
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

/** Who is listed. */
export type Listed = {
  /** A higher number reads them again, while search and filters stay. */
  generation?: number
  hideInvitations?: boolean
  hideDemoAccount?: boolean
  /** Members without an e-mail address. */
  hideUnknownUsers?: boolean
  /** Only members of the account types that are true here. */
  onlyTypes?: Record<string, boolean>
  /** Neither shown nor searched. */
  hideEmails?: boolean
}

/** Members that were changed on their own pages; null for who is gone. */
type Changes = Record<string, ListedMember | null>

/** Everybody the list could show. A change on a member's page is applied here, without reading again. */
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
  useWhen(generation, () => void reading.again())
  const [findings, setFindings] = useState(0)
  useWhen(findings, () => void reading.refresh())

  const entries = useMemo(() => {
    const {members = [], invitations = [], known = {}} = reading.value ?? {}
    // What was read since holds the others, and what colleagues have changed after them.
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
      // The page has found them gone: whoever was invited may be a member by now.
      if (!removal) setFindings(count => count + 1)
    },
    [change],
  )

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
