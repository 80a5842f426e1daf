import type {Member} from '#/core/records'
import {webApps} from '../../builds/catalogue.ts'
import {isEmail} from '../accounts.ts'
import {type Changes, type Json, type Records, RefusedError, read, readAll} from '../records.ts'
import {isSameEmail} from '../sameEmail.ts'
import {isMap, limitTotalSize, maybeIDIn, maybeMapIn, maybeTextIn, stringsIn} from './body.ts'
import {newCode} from './codes.ts'
import type {Endpoints} from './contract.ts'
import {safeName, withThe} from './emails.ts'
import {adminOnlyFieldNames} from './memberCopies.ts'
import {appNamesOf, memberOf, membersOf, mustHavePrivilege, nameOf, type SignedInCall} from './privileges.ts'
import {countEmailIfWithinLimit, countIfWithinRateLimit} from './rateLimits.ts'

export const invitationsOf = (records: Records, appID: string) =>
  readAll<Member>(records, `/apps/${appID}/userInvitations/users`)

export const invitationPath = (appID: string, key: string) => `/apps/${appID}/userInvitations/users/${key}`

/**
 * An invitation, with the data that an admin has entered. Null if it has no e-mail address, since nobody can join with
 * it yet.
 */
export function invitationAt(records: Records, appID: string, key: string) {
  const invitation = read<Member & {email: string}>(records, invitationPath(appID, key))
  return invitation?.email ? invitation : null
}

/** The path of the e-mail address to which an invitation was last sent. */
const mailedAddressPath = (appID: string, key: string) => `/invitationsMailed/${appID}/${key}`

/**
 * Whether the invitation was sent to this address. False if an admin corrected the address after the e-mail was sent,
 * since somebody else got that e-mail. True if no address was recorded.
 */
export const wasMailedTo = (records: Records, appID: string, key: string, email: string) =>
  isSameEmail(read<string>(records, mailedAddressPath(appID, key)) ?? email, email)

const codesOf = (records: Records, appID: string) => readAll<string>(records, `/invitationCodes/${appID}`)
const codePath = (appID: string, code: string) => `/invitationCodes/${appID}/${code}`

/**
 * These codes are too long to guess. So wrong ones need no rate limit, which could block other people in the same
 * network.
 */
const newInvitationCode = () => newCode(10)

/** The changes that remove invitations and their codes. */
export function invitationRemoval(records: Records, appID: string, keys: string[]): Changes {
  const removed = new Set(keys)
  const codes = Object.entries(codesOf(records, appID)).filter(([, key]) => removed.has(key))
  const paths = [
    ...keys.flatMap(key => [invitationPath(appID, key), mailedAddressPath(appID, key)]),
    ...codes.map(([code]) => codePath(appID, code)),
  ]
  return Object.fromEntries(paths.map(path => [path, null]))
}

/** The people to invite, without duplicates. Leaves out members, and people who are invited already. */
function newInvitees(call: SignedInCall<'contacts' | 'commaSeparatedEmails'>) {
  const {records, body, appID} = call
  const contacts = (Array.isArray(body.contacts) ? body.contacts : []).filter(isMap)
  const entered = (maybeTextIn(call, 'commaSeparatedEmails') ?? '').split(',').map(email => ({email}))
  const people = [...membersOf(records, appID), ...Object.entries(invitationsOf(records, appID))]
  const existingEmails = new Set(people.map(([, {email}]) => email?.toLowerCase()))
  return [...contacts, ...entered].flatMap(({email, firstName = null, lastName = null}: {[field: string]: Json}) => {
    const trimmed = typeof email === 'string' ? email.trim() : ''
    if (!isEmail(trimmed) || existingEmails.has(trimmed.toLowerCase())) return []
    existingEmails.add(trimmed.toLowerCase())
    const [first = null, last = null] = [firstName, lastName].map(name => stringsIn([name])[0])
    return [{email: trimmed, firstName: first, lastName: last}]
  })
}

/**
 * The link in an invitation. Anybody can create an app and invite people to it, so links to other sites than the
 * platform's own are replaced by a link to the app.
 */
function linkFrom(call: SignedInCall<'webLink'>) {
  const link = maybeTextIn(call, 'webLink')
  const sites = [call.ownURL, ...webApps.map(({site}) => site)].map(site => new URL(site).origin)
  const isOwnSite = !link || (URL.canParse(link) && sites.includes(new URL(link).origin))
  return isOwnSite ? link : `${call.ownURL}?app=${call.appID}`
}

/**
 * Reads the text and the link for the invitations from the request, and returns a function that sends one invitation.
 * So an invalid request is refused before anything is stored.
 */
function invitationEmail(call: SignedInCall<'message' | 'webLink'>) {
  const {records, caller, send, appID} = call
  const {full, nickname} = appNamesOf(records, appID)
  const appOf = (name = '') => (name ? withThe(safeName(name)) : 'our')
  const sender = memberOf(records, appID, caller.uid)
  const message = maybeTextIn(call, 'message') ?? ''
  const link = linkFrom(call)
  const subject = `You've been invited to join ${appOf(nickname || full)} app`
  const opening = `${sender ? safeName(nameOf(sender)) : caller.email} has invited you to join ${appOf(full || nickname)} app.`
  return (to: string, code: string) => {
    const text = [opening, message, `Your invitation code: ${code}`].filter(Boolean).join('\n\n')
    send({kind: 'email', to, subject, text, ...(link && {link: `${link}#invitation=${code}`})})
  }
}

/** Invitations per sender in ten minutes. Anybody can create an app, and invite people who have never heard of it. */
const maxInvitations = 1000

/** Whether the sender may invite one more person now. Counts the invitation. */
const isWithinInvitationLimit = (call: SignedInCall, email: string) =>
  countIfWithinRateLimit(call, `invitations of ${call.caller.uid}`, maxInvitations) &&
  countEmailIfWithinLimit(call, call.caller.uid, email)

const tooManyInvitations = 'You have sent a lot of invitations. Please wait ten minutes and try again.'

/** Fields of an invitation that must be texts. */
const textFields = ['type', 'firstName', 'lastName', 'phoneNumber', 'year', ...adminOnlyFieldNames]

export const invitations = {
  'send-invitations'(call) {
    const {records, caller, appID} = call
    mustHavePrivilege(call, 'ManageUsers')
    const account = maybeMapIn(call, 'account') ?? {}
    // Each of up to a thousand invitations gets a copy of these texts.
    limitTotalSize([maybeTextIn(call, 'message') ?? '', maybeTextIn(call, 'webLink') ?? '', account], 10_000)
    const invite = invitationEmail(call)

    const resendKey = maybeIDIn(call, 'resendToInvitationKey')
    if (resendKey) {
      const invitation = invitationAt(records, appID, resendKey)
      if (!invitation) throw new RefusedError('This invitation is gone.')
      const {email} = invitation
      const expectedEmail = maybeTextIn(call, 'commaSeparatedEmails') || email
      if (!isSameEmail(expectedEmail, email))
        throw new RefusedError(`This invitation is for ${email} now. Please look again.`)
      if (!isEmail(email)) throw new RefusedError(`${email} isn’t a valid email address. Please correct it.`)
      if (!isWithinInvitationLimit(call, email)) throw new RefusedError(tooManyInvitations)
      const [oldCode] = Object.entries(codesOf(records, appID)).find(([, key]) => key === resendKey) ?? []
      // If the address was corrected, somebody else has the old code.
      const code = oldCode && wasMailedTo(records, appID, resendKey, email) ? oldCode : newInvitationCode()
      records.update({
        ...(oldCode && {[codePath(appID, oldCode)]: null}),
        [codePath(appID, code)]: resendKey,
        [mailedAddressPath(appID, resendKey)]: email,
      })
      invite(email, code)
      return {success: true, invited: [email]}
    }

    // Refuses fields that aren't texts. One such field would break the lists with this person for all admins.
    for (const field of textFields) maybeTextIn({body: account}, field)
    const {type, privileges, ...preset} = account
    // Admins who manage members may grant any privilege, here as in the member editor. Privileges that are false are
    // left out, since an invitation with any entry in `privileges` counts as one with privileges.
    const grantedPrivileges = Object.entries(isMap(privileges) ? privileges : {}).filter(([, value]) => value)
    const invitees = newInvitees(call)
    if (invitees.length === 0) throw new RefusedError('Everybody on this list is a member or invited already.')
    const {accepted = [], postponed = []} = Object.groupBy(invitees, ({email}) =>
      isWithinInvitationLimit(call, email) ? 'accepted' : 'postponed',
    )
    if (accepted.length === 0) throw new RefusedError(tooManyInvitations)
    const invitations = accepted.map(person => ({...person, key: records.newKey(), code: newInvitationCode()}))
    const changes: Changes = {}
    for (const {key, code, email, firstName, lastName} of invitations) {
      changes[codePath(appID, code)] = key
      changes[mailedAddressPath(appID, key)] = email
      changes[invitationPath(appID, key)] = {
        ...preset,
        ...(type !== 'ANY_ACCOUNT_TYPE' && {type: type ?? null}),
        privileges: Object.fromEntries(grantedPrivileges),
        email,
        firstName: firstName ?? preset.firstName ?? null,
        lastName: lastName ?? preset.lastName ?? null,
        invitedAtTimestamp: call.now().toISOString(),
        invitedByUser: caller.uid,
      }
    }
    records.update(changes)
    for (const {email, code} of invitations) invite(email, code)
    const reply = {success: true, invited: accepted.map(({email}) => email)}
    if (postponed.length === 0) return reply
    const [some, all] = [accepted, invitees].map(({length}) => length.toLocaleString('en-US'))
    const message = `We sent ${some} of ${all} invitations. Please send the others in ten minutes.`
    return {...reply, leftOut: postponed.map(({email}) => email), message}
  },
} satisfies Endpoints
