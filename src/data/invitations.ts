import {getDatabaseAppID} from '#/core/currentApp'
import type {FieldsOf} from '#/core/endpoints'
import {fullName} from '#/core/names'
import {webURL} from '#/core/webURL'
import {apiAct, apiPostUnauthenticated, apiRead, fetchReply} from './cloud'
import {fetchAppStoreInfo, fetchPrimaryMetaApp} from './editions'
import {removeEnteredInvitation} from './enteredCodes'
import {getMediaURLAsync} from './files'
import {fetchAllUserData} from './members'
import {ofMember} from './paths'
import {live} from './records'

// Joining an app: open to visitors

/** Whether the app has invitations that can still be used to join. */
export async function checkIfPendingUserInvitationsExist() {
  const reply = await fetchReply('check-if-pending-user-invitations-exist', {}, {isVisitor: true})
  return Boolean(reply) && reply.success !== false
}

/** Whether the signed-in user is invited to this app and could enter their code. */
export const checkIfInvited = async () =>
  (await fetchReply('check-if-pending-user-invitations-exist', {own: true})) === true

export async function redeemUserInvitation(invitationKey: string) {
  const reply = await apiPostUnauthenticated('redeem-user-invitation', {
    databaseAppID: getDatabaseAppID(),
    invitationKey,
  })
  if (reply.success) removeEnteredInvitation(invitationKey)
  return reply
}

/**
 * For a user who has joined without their invitation code. The request is authenticated, since the server removes only
 * the caller's own invitations.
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
 * Members and invited people without names, grouped by account type, to count the recipients of a message. All, or only
 * `users`.
 */
export const fetchAllUsersAnonymized = (users?: string[]) => apiRead('get-anonymized-users', {users})

type Invitations = {emails?: string[]} & Pick<
  FieldsOf<'send-invitations'>,
  'message' | 'contacts' | 'account' | 'resendToInvitationKey'
>

/** For details without which the invitations can be sent, too. */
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
