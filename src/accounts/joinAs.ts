import {fullName as nameOf} from '#/core/names'
import type {Invitation} from '#/core/records'
import type {Navigation, PickedAccountType} from '#/core/routes'
import {needsPasscode} from '#/people/offeredTypes'
import {Rex} from '#/services/Rex'

type Known = {fullName?: string; userInvitation?: Invitation}

/**
 * Opens the sign-up form for an account type, or first the passcode screen if the type is locked. People who were
 * invited as this type need no passcode. Without an account type, they choose one first.
 */
export function joinAs(
  accountType: PickedAccountType | undefined,
  {fullName, userInvitation}: Known,
  open: Navigation['push'],
) {
  const known = {fullName: userInvitation?.firstName ? nameOf(userInvitation) : fullName, userInvitation}
  if (!accountType) return open('pickAccountType', known)
  if (needsPasscode(accountType) && accountType.key !== userInvitation?.type)
    return open('joinLockedAccountType', {...known, accountType})
  Rex.setUserType(accountType.key)
  open('signup', {...known, accountType})
}
