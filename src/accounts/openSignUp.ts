import {fullName as nameOf} from '#/core/names'
import type {Invitation} from '#/core/records'
import type {AccountTypeWithKey, Navigation} from '#/core/routes'
import {needsPasscode} from '#/people/offeredTypes'
import {Rex} from '#/services/Rex'

type Newcomer = {fullName?: string; userInvitation?: Invitation}

/**
 * Opens the sign-up form for an account type, or first the passcode screen if the type is locked. People who were
 * invited as this type need no passcode. If `accountType` is missing, the list of account types opens first.
 */
export function openSignUp(
  accountType: AccountTypeWithKey | undefined,
  {fullName, userInvitation}: Newcomer,
  open: Navigation['push'],
) {
  const params = {fullName: userInvitation?.firstName ? nameOf(userInvitation) : fullName, userInvitation}
  if (!accountType) return open('pickAccountType', params)
  if (needsPasscode(accountType) && accountType.key !== userInvitation?.type)
    return open('joinLockedAccountType', {...params, accountType})
  Rex.setUserType(accountType.key)
  open('signup', {...params, accountType})
}
