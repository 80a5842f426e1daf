import type {Invitation} from '#/core/records'
import type {Navigation, PickedAccountType} from '#/core/routes'
import {needsPasscode} from '#/people/offeredTypes'
import {Rex} from '#/services/Rex'

type Known = {fullName?: string; userInvitation?: Invitation}

/** Goes on to the sign-up as this type, past its passcode where it has one. Whom an admin has invited needs none. */
export function joinAs(accountType: PickedAccountType, known: Known, open: Navigation['push']) {
  if (needsPasscode(accountType) && accountType.key !== known.userInvitation?.type)
    return open('joinLockedAccountType', {...known, accountType})
  Rex.setUserType(accountType.key)
  open('signup', {...known, accountType})
}
