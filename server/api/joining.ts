import type {AppMetadata} from '#/core/records'
import {processEach} from '../backgroundJobs.ts'
import type {Write} from '../database/tree.ts'
import {type Changes, type Records, read} from '../records.ts'
import {isSameEmail} from '../sameEmail.ts'
import {idIn, isMap, maybeTextIn} from './body.ts'
import type {Call, Endpoints, ServerContext} from './contract.ts'
import {safeName} from './emails.ts'
import {invitationAt, invitationPath, invitationRemoval, invitationsOf, wasMailedTo} from './invitations.ts'
import {adminOnlyFieldNames, detailsPath, withoutAdminFields} from './memberCopies.ts'
import {appNamesOf, changedMembers, hasJoined, isStaff, memberOf, mustBeMemberOrStaff} from './privileges.ts'
import {limitAutomaticEmails, limitGuesses} from './rateLimits.ts'
import {type UnlockingInvitation, unlockFor, unlocksPath} from './unlocks.ts'

/** The invitation with this code. Null if its e-mail address was corrected after the code had been sent. */
function invitationBy(records: Records, appID: string, code: string) {
  const invitationKey = /^[A-Z0-9]+$/.test(code) && read<string>(records, `/invitationCodes/${appID}/${code}`)
  const invitation = invitationKey && invitationAt(records, appID, invitationKey)
  if (!invitation || !wasMailedTo(records, appID, invitationKey, invitation.email)) return null
  return {...withoutAdminFields(invitation), invitationKey}
}

type FoundInvitation = NonNullable<ReturnType<typeof invitationBy>>

/**
 * Unlocks an app, or one of its account types (`type`), with its passcode or the code of an invitation. If no passcode
 * is set, only the code of an invitation unlocks it.
 */
function unlock(call: Call<'passcode'>, type?: string) {
  const {records, caller, appID} = call
  const enteredCode = (maybeTextIn(call, 'passcode') ?? '').trim().toUpperCase()
  const path = type ? `accountTypes/${type}/` : ''
  // People who were invited by e-mail can enter the code of their invitation instead.
  const invitation = invitationBy(records, appID, enteredCode)
  // Visitors have no e-mail address yet. After they have signed up, the app sends the code again, and this line
  // compares the addresses.
  const isOwnInvitation = !caller || isSameEmail(invitation?.email, caller.email)
  // Only a locked account type requires the invited address. People may join the app itself with another one.
  if (invitation && (!type || (invitation.type === type && isOwnInvitation))) {
    recordInvitationForCaller(call, invitation)
    return {success: true, isInvitation: true as const}
  }
  const passcode = read<string>(records, `/apps/${appID}/security/${path}lockedPasscode`)?.trim().toUpperCase()
  // Guesses are counted only if there is a passcode. Otherwise visitors could fill the memory with counts for apps that
  // don't exist.
  const isRight = passcode ? limitGuesses(call, `${appID} ${path}`, enteredCode, () => enteredCode === passcode) : false
  if (isRight && caller) unlockFor(call, appID, caller.uid, type ? {type} : {app: true})
  return {success: isRight}
}

/** Records that the caller, who may already be a member, has shown the code of this invitation. */
function recordInvitationForCaller({records, caller, appID}: Call, {invitationKey: key, email}: FoundInvitation) {
  if (!caller) return
  recordAndRedeemInvitation(records, appID, caller.uid, {key, email})
}

export function recordAndRedeemInvitation(records: Records, appID: string, uid: string, shown: UnlockingInvitation) {
  records.update({[`${unlocksPath(appID, uid)}/invitation`]: shown})
  redeemInvitation(records, appID, uid)
}

/**
 * Gives a member what their invitation contains now, and removes the invitation. Anybody can register any e-mail
 * address without confirming it, so privileges require both the mailed code and an account with the invited address.
 */
function redeemInvitation(records: Records, appID: string, uid: string) {
  const path = `${unlocksPath(appID, uid)}/invitation`
  const shown = read<UnlockingInvitation>(records, path)
  const member = shown && memberOf(records, appID, uid)
  // The invitation stays until the profile is stored, since an interrupted sign-up starts again with the same code.
  if (!shown || !hasJoined(member)) return
  const invitation = invitationAt(records, appID, shown.key)
  // An admin has removed or corrected the invitation meanwhile, or the member has another address.
  if (invitation?.email !== shown.email || !isSameEmail(shown.email, member.email)) {
    return records.update({[path]: null})
  }
  const {type} = invitation
  // People whom the school service has identified can use their invitation without its code. But privileges require
  // the code.
  const privileges = shown.withoutCode ? undefined : invitation.privileges
  const filledAdminFields = adminOnlyFieldNames.filter(field => invitation[field])
  // Whether the invitation's code can still give the member something later: privileges, or a locked account type. If
  // so, the invitation stays. For example, a parent is invited as a teacher. When they change the account type in their
  // profile, the app asks for the code again.
  const offersMore =
    privileges !== invitation.privileges ||
    (type !== member.type && records.get(`/apps/${appID}/userAccountConfig/accountTypes/${type}/locked`) === true)
  if (offersMore && !privileges && filledAdminFields.length === 0) return
  const invitationRecord = invitationPath(appID, shown.key)
  const usedFields = privileges ? ['privileges', ...filledAdminFields] : filledAdminFields
  const changes: Changes = offersMore
    ? Object.fromEntries(usedFields.map(field => [`${invitationRecord}/${field}`, null]))
    : {...invitationRemoval(records, appID, [shown.key]), [path]: null}
  for (const field of filledAdminFields) changes[`${detailsPath(appID, uid)}/${field}`] = invitation[field] ?? null
  for (const [privilege, value] of Object.entries(isMap(privileges) ? privileges : {})) {
    const ownPrivilege = `/apps/${appID}/users/${uid}/privileges/${privilege}`
    if (records.get(ownPrivilege) !== true) changes[ownPrivilege] = value
  }
  records.update(changes)
}

/**
 * Runs in each transaction that changes members' records. So people get what their invitation contains as soon as they
 * join.
 */
export function redeemInvitations(records: Records, writes: Pick<Write, 'keys'>[]) {
  for (const {appID, uid} of changedMembers(writes)) redeemInvitation(records, appID, uid)
}

export const joining = {
  'try-to-unlock-app': {who: 'anybody', run: call => unlock(call)},
  'try-to-unlock-accountType': {who: 'anybody', run: call => unlock(call, idIn(call, 'accountType'))},

  /** Replies with a plain boolean, since the app would take any object for a yes, except a refusal. */
  'check-if-pending-user-invitations-exist': {
    who: 'anybody',
    run(call) {
      const invitations = Object.values(invitationsOf(call.records, call.appID))
      if (!call.body.own) return invitations.length > 0
      return invitations.some(({email}) => isSameEmail(email, call.caller?.email))
    },
  },

  'get-user-from-invitation-code': {
    who: 'anybody',
    run(call) {
      const {records, appID} = call
      const code = (maybeTextIn(call, 'code') ?? '').trim().toUpperCase()
      const found = invitationBy(records, appID, code)
      // The app has its own text for this case.
      if (!found) return {success: false, user: null}
      recordInvitationForCaller(call, found)
      return {success: true, user: found}
    },
  },

  /** Reports whether the invitation was used. The server redeems it by itself when the invited person joins. */
  'redeem-user-invitation': {
    who: 'anybody',
    run: call => ({success: invitationAt(call.records, call.appID, idIn(call, 'invitationKey')) === null}),
  },

  /**
   * Removes the invitations of a caller who has joined without using them. The request also contains an e-mail address,
   * which is ignored: otherwise anybody could remove other people's invitations.
   */
  'mark-user-invitation-as-unused': {
    who: 'anybody',
    run(call) {
      const {records, caller, appID} = call
      const member = caller ? memberOf(records, appID, caller.uid) : null
      if (!caller || !hasJoined(member)) return
      const unneeded = Object.entries(invitationsOf(records, appID)).flatMap(([key, {email, type, privileges}]) => {
        // An invitation stays if it offers privileges or another account type. The caller may have registered somebody
        // else's e-mail address, and the owner of that address can still use the code.
        const isUnneeded = !privileges && (!type || type === member.type)
        return isUnneeded && isSameEmail(email, caller.email) ? key : []
      })
      records.update(invitationRemoval(records, appID, unneeded))
    },
  },

  'send-welcome-email'(call) {
    // Anybody can register somebody else's address, and choose their own name and that of their app. So the number of
    // these e-mails is limited, their text is fixed, and `safeName` breaks up links in the names.
    limitAutomaticEmails(call, call.caller.uid, call.caller.email)
    const firstName = safeName(mustBeMemberOrStaff(call)?.firstName || 'there')
    const name = safeName(appNamesOf(call.records, call.appID).full || 'your organization')
    const text = `Hi ${firstName}, you're in! Everything from ${name} is now in one place: open the app to look around.`
    call.send({kind: 'email', to: call.caller.email, subject: `Welcome to ${name}`, text})
  },

  /**
   * An app that staff have made for somebody is marked as unclaimed until the first person joins and becomes its owner.
   * This request removes the mark. But it is sent before the new owner is stored, so it usually changes nothing. The
   * background job `markAppsAsClaimed` removes the mark later.
   */
  'mark-app-as-claimed': {
    who: 'anybody',
    run: call => ({success: unmarkIfClaimed(call.records, call.appID)}),
  },
} satisfies Endpoints

/** Removes the mark `appIsUnclaimed` if the app has an owner. Returns whether there is an owner. */
function unmarkIfClaimed(records: Records, appID: string) {
  const creator = read<AppMetadata>(records, `/appsMetadata/${appID}`)?.creator
  if (!creator || isStaff(creator)) return false
  const flag = `/apps/${appID}/content/globalConfig/appIsUnclaimed`
  if (records.get(flag) !== null) records.update({[flag]: null})
  return true
}

/** Background job. It removes the marks of claimed apps, since `mark-app-as-claimed` usually comes too early. */
export function markAppsAsClaimed({records}: ServerContext) {
  processEach(records, Object.keys(records.get('/appsMetadata') ?? {}), appID => unmarkIfClaimed(records, appID))
}
