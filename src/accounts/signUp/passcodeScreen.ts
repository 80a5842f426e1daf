import type {Invitation} from '#/core/records'
import type {Services} from '../services'

/** The screen that asks for the passcode of the app or of the account type. */
export type PasscodeScreen = 'joinLockedApp' | 'joinLockedAccountType'

/**
 * The passcode screen, if the app is locked and the user has entered neither its current passcode nor the code of an
 * invitation. An admin may have changed the passcode or revoked the invitation during the sign-up.
 */
export async function appPasscodeScreen({Database}: Services): Promise<PasscodeScreen | undefined> {
  const app = await Database.fetchAppMetadata()
  if (app?.locked && !(await Database.hasCodeFor('try-to-unlock-app'))) return 'joinLockedApp'
}

/**
 * The passcode screen, if the account type is locked and the user has entered neither its current passcode nor the code
 * of an invitation.
 */
export async function accountTypePasscodeScreen(
  key: string,
  {Database}: Services,
): Promise<PasscodeScreen | undefined> {
  // The form was loaded earlier, and the account type may have been locked since then.
  const [config, type] = await Promise.all([Database.fetchGlobalConfig(), Database.fetchAccountTypeDetails(key)])
  const isLocked = type?.locked && config?.granularSecurityEnabled
  if (isLocked && !(await Database.hasCodeFor('try-to-unlock-accountType'))) return 'joinLockedAccountType'
}

/**
 * Whether an admin has revoked the invitation. The server then refuses its code, and `enteredInvitation` no longer
 * returns it. Invitations by the connected school (`wfIDs`) need no code, so they don't count as revoked.
 */
export const wasRevoked = (invitation: Invitation | undefined, {Database}: Pick<Services, 'Database'>) =>
  Boolean(invitation?.invitationKey && !invitation.wfIDs) && !Database.enteredInvitation()
