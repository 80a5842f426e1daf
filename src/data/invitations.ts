import {getDatabaseAppID} from '#/core/currentApp'
import type {FieldsOf} from '#/core/endpoints'
import {fullName} from '#/core/names'
import {webURL} from '#/core/webURL'
import {apiAct, apiPostUnauthenticated, apiRead, fetchAnyReply} from './cloud'
import {fetchAppStoreInfo, fetchPrimaryMetaApp} from './editions'
import {removeEnteredInvitation} from './enteredCodes'
import {getMediaURLAsync} from './files'
import {fetchAllUserData} from './members'
import {ofMember} from './paths'
import {live} from './records'

// Joining an app

/** Whether the app has invitations that can still be used to join. */
export async function checkIfPendingUserInvitationsExist() {
  const reply = await fetchAnyReply('check-if-pending-user-invitations-exist', {}, {isUnauthenticated: true})
  return Boolean(reply) && reply.success !== false
}

/** Whether this app has an invitation for the e-mail address of the signed-in user. */
export const checkIfInvited = async () =>
  (await fetchAnyReply('check-if-pending-user-invitations-exist', {own: true})) === true

export async function redeemUserInvitation(invitationKey: string) {
  const reply = await apiPostUnauthenticated('redeem-user-invitation', {
    databaseAppID: getDatabaseAppID(),
    invitationKey,
  })
  if (reply.success) removeEnteredInvitation(invitationKey)
  return reply
}

/**
 * Removes the invitations of a user who has joined without using them. Invitations that offer privileges or another
 * account type stay. The request is authenticated, since the server removes only the caller's own invitations.
 */
export const markUserInvitationAsUnused = (email: string) => apiAct('mark-user-invitation-as-unused', {email}, null)

// Inviting

/** The e-mail address of an invitation. An admin may correct it after the invitation was sent. */
export const [subscribeToInvitedAddress] = live<string, [key: string]>(key => ofMember('email', key, true))
/** The e-mail address to which an invitation was last sent. */
export const [subscribeToMailedAddress] = live<string, [key: string]>(
  key => `/invitationsMailed/${getDatabaseAppID()}/${key}`,
)

/**
 * Fetches all members and invited people, or only `users`. The result has no names, and is grouped by account type. It
 * is used to count the recipients of a notification.
 */
export const fetchAllUsersAnonymized = (users?: string[]) => apiRead('get-anonymized-users', {users})

type Invitations = {emails?: string[]} & Pick<
  FieldsOf<'send-invitations'>,
  'message' | 'contacts' | 'account' | 'resendToInvitationKey'
>

/** For details that an invitation doesn't need: if one can't be read, it is left out. */
const orUndefined = <Value>(value: Promise<Value>) => value.catch(() => undefined)

export async function sendInvitationEmails(
  {emails, message, contacts, account, resendToInvitationKey}: Invitations,
  draftName: string,
) {
  const databaseAppID = getDatabaseAppID()
  const [sender, appStoreInfo, edition, logoURL] = await Promise.all([
    fetchAllUserData(),
    orUndefined(fetchAppStoreInfo(databaseAppID)),
    orUndefined(fetchPrimaryMetaApp()),
    orUndefined(getMediaURLAsync('logo.png')),
  ])
  return apiAct(
    'send-invitations',
    {
      senderName: fullName(sender),
      senderEmail: sender?.email || 'unknown email',
      databaseAppID,
      commaSeparatedEmails: emails?.join(',') ?? '',
      message: message || undefined,
      contacts,
      account,
      appStoreInfo,
      logoURL,
      webLink: edition?.webLink || webURL({appID: databaseAppID}),
      resendToInvitationKey,
    },
    draftName,
  )
}
