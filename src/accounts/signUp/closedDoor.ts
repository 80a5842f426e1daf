import type {Invitation} from '#/core/records'
import type {Services} from '../services'

/** The screen that asks for a passcode anew. */
export type ClosedDoor = 'joinLockedApp' | 'joinLockedAccountType'

/** When an admin changes a passcode, its door closes again for everybody who hasn't joined yet. */
export async function closedApp({Database}: Services): Promise<ClosedDoor | undefined> {
  const app = await Database.fetchAppMetadata()
  if (app?.locked && !(await Database.holdsCodeFor('try-to-unlock-app'))) return 'joinLockedApp'
}

export async function closedType(key: string, {Database}: Services): Promise<ClosedDoor | undefined> {
  // The passcode may be the type's first.
  const [config, type] = await Promise.all([Database.fetchGlobalConfig(), Database.fetchAccountTypeDetails(key)])
  const isLocked = type?.locked && config?.granularSecurityEnabled
  if (isLocked && !(await Database.holdsCodeFor('try-to-unlock-accountType'))) return 'joinLockedAccountType'
}

/** Whether an admin has taken the invitation back. Its code is forgotten once the server has refused it. */
export const wasRevoked = (invitation: Invitation | undefined, {Database}: Pick<Services, 'Database'>) =>
  Boolean(invitation?.invitationKey && !invitation.wfIDs) && !Database.typedInvitation()
