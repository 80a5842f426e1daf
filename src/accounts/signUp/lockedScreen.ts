import type {Invitation} from '#/core/records'
import type {Services} from '../services'

/** The screen that asks for a passcode again. */
export type LockedScreen = 'joinLockedApp' | 'joinLockedAccountType'

/** If an admin changes a passcode, people who haven't joined yet must enter the new one. */
export async function lockedAppScreen({Database}: Services): Promise<LockedScreen | undefined> {
  const app = await Database.fetchAppMetadata()
  if (app?.locked && !(await Database.hasCodeFor('try-to-unlock-app'))) return 'joinLockedApp'
}

export async function lockedTypeScreen(key: string, {Database}: Services): Promise<LockedScreen | undefined> {
  // Read again, since the account type may have been locked only just now.
  const [config, type] = await Promise.all([Database.fetchGlobalConfig(), Database.fetchAccountTypeDetails(key)])
  const isLocked = type?.locked && config?.granularSecurityEnabled
  if (isLocked && !(await Database.hasCodeFor('try-to-unlock-accountType'))) return 'joinLockedAccountType'
}

/** Whether an admin has revoked the invitation. Its code is removed from memory once the server has refused it. */
export const wasRevoked = (invitation: Invitation | undefined, {Database}: Pick<Services, 'Database'>) =>
  Boolean(invitation?.invitationKey && !invitation.wfIDs) && !Database.enteredInvitation()
