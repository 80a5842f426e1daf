import {getDatabaseAppID} from '#/core/currentApp'
import type {Member} from '#/core/records'
import {webURL} from '#/core/webURL'
import {fetchAppStoreInfo, fetchPrimaryMetaApp} from './apps'
import {apiPostAuthenticated, apiPostUnauthenticated} from './cloud'
import {getMediaURLAsync} from './files'
import {fetchAllUserData} from './members'

/** What an admin prepared for somebody; signing up copies it into the member record. */
export type UserInvitation = Member & {invitationKey?: string}

// Joining an app: everybody may ask

export const tryToUnlockAccountType = (accountType: string, passcode: string) =>
  apiPostUnauthenticated('try-to-unlock-accountType', {passcode, accountType, databaseAppID: getDatabaseAppID()})

/** Whether somebody could still join with an invitation code. */
export const checkIfPendingUserInvitationsExist = async () =>
  Boolean(await apiPostUnauthenticated('check-if-pending-user-invitations-exist', {databaseAppID: getDatabaseAppID()}))

export const getUserFromInvitationCode = (code: string) =>
  apiPostUnauthenticated<{user: UserInvitation}>('get-user-from-invitation-code', {
    databaseAppID: getDatabaseAppID(),
    code,
  })

export const redeemUserInvitation = (invitationKey: string) =>
  apiPostUnauthenticated('redeem-user-invitation', {databaseAppID: getDatabaseAppID(), invitationKey})

export const markUserInvitationAsUnused = (email: string) =>
  apiPostUnauthenticated('mark-user-invitation-as-unused', {databaseAppID: getDatabaseAppID(), email})

// Inviting

type AnonymousMember = {
  groups?: Record<string, true>
  isInvitation?: boolean
  receiveTextMessages?: boolean
  receivePhoneCalls?: boolean
}

/** Members and invited people without names, by account type: enough to count whom a message reaches. */
export const fetchAllUsersAnonymized = () =>
  apiPostAuthenticated<Record<string, AnonymousMember[]>>('get-anonymized-users', {databaseAppID: getDatabaseAppID()})

type Invitations = {
  emails?: string[]
  message?: string
  contacts?: {firstName?: string; lastName?: string; email?: string}[]
  /** Fields that every invited person starts with. */
  account?: Member
  resendToInvitationKey?: string
}

const orNothing = <Value>(value: Promise<Value>) => value.catch(() => undefined)

export async function sendInvitationEmails({emails, message, contacts, account, resendToInvitationKey}: Invitations) {
  const databaseAppID = getDatabaseAppID()
  const [sender, appStoreInfo, edition, logoURL] = await Promise.all([
    fetchAllUserData(),
    orNothing(fetchAppStoreInfo(databaseAppID)),
    orNothing(fetchPrimaryMetaApp()),
    orNothing(getMediaURLAsync('logo.png')),
  ])
  return apiPostAuthenticated('send-invitations', {
    senderName: `${sender?.firstName ?? ''} ${sender?.lastName ?? ''}`.trim(),
    senderEmail: sender?.email || 'unknown email',
    databaseAppID,
    commaSeparatedEmails: emails?.join(',') ?? '',
    message: message || undefined,
    contacts,
    account,
    appStoreInfo,
    logoURL,
    webLink: edition?.webLink || webURL(),
    resendToInvitationKey,
  })
}
