import {constants, privateDecrypt} from 'node:crypto'
import type {AccountType} from '#/core/records'
import {isEmail} from '../../accounts.ts'
import {type Records, RefusedError, read, readAll} from '../../records.ts'
import {isSameEmail} from '../../sameEmail.ts'
import {privateKey} from '../../wrenfield/passwordKey.ts'
import {fullName, type Person, schoolAt, schoolIDs} from '../../wrenfield/school.ts'
import {limitTotalSize, textIn} from '../body.ts'
import type {Call, Endpoints} from '../contract.ts'
import {invitationAt, invitationsOf} from '../invitations.ts'
import {recordAndRedeemInvitation} from '../joining.ts'
import {withoutAdminFields} from '../memberCopies.ts'
import {isStaff, membersOf, mustBeEnabled, mustHavePrivilege} from '../privileges.ts'
import {limitGuesses} from '../rateLimits.ts'
import {type UnlockingInvitation, unlockFor, unlocksPath} from '../unlocks.ts'
import {skipExistingAnnouncements, startAnnouncementListener} from './announcements.ts'
import {
  type Connection,
  connectionPath,
  copyLinkToMember,
  hasConfirmedEmailOf,
  type LinkedAccount,
  linkMember,
  mustHaveConnectedSchool,
  personOf,
  schoolOf,
} from './connection.ts'
import {
  accountOf,
  applyEmailCorrection,
  askOwnerForConsent,
  createAccount,
  endSchoolAccessToMembers,
  linkedAccountsAt,
  releaseEmailFromOtherAccount,
} from './ownAccount.ts'

const maxAgreementLength = 20_000

/** Decrypts a text from the app. The result is random if another key encrypted it, and null if it is too long. */
function decrypted(text: string) {
  try {
    const encrypted = Buffer.from(text, 'base64')
    return privateDecrypt({key: privateKey, padding: constants.RSA_PKCS1_PADDING}, encrypted).toString()
  } catch {
    return null
  }
}

/** The people at these schools who have the e-mail address and password of the request. Throws if there is nobody. */
function authenticate(call: Call<'email' | 'encryptedPassword'>, schools: number[]) {
  const email = textIn(call, 'email').trim().toLowerCase()
  const password = decrypted(textIn(call, 'encryptedPassword'))
  const found = limitGuesses(call, `wrenfield ${email}`, password ?? '', () => {
    const people = schools.flatMap(schoolID => {
      const person = password === null ? undefined : schoolAt(call.records, schoolID)?.signIn(email, password)
      return person ? [{schoolID, person}] : []
    })
    return people.length > 0 && people
  })
  if (!found) throw new RefusedError('Wrenfield knows no account with this email and password.')
  return found
}

/**
 * The account type that people with this role at the school can join without a passcode. If there are several, the last
 * one counts, as on the sign-up screen.
 */
function accountTypeFor(records: Records, appID: string, role = '') {
  const types = readAll<AccountType>(records, `/apps/${appID}/userAccountConfig/accountTypes`)
  return Object.keys(types).findLast(type => role !== '' && types[type]?.wfRole === role)
}

/**
 * Lets a person whose identity the school has confirmed use their invitation without its code. Returns the invitation
 * without its privileges, since these require the mailed code.
 */
function redeemInvitationOf({records}: Call, appID: string, email: string, uid: string) {
  const invitations = invitationsOf(records, appID)
  const key = Object.keys(invitations).find(each => isSameEmail(invitations[each]?.email, email))
  const invitation = key && invitationAt(records, appID, key)
  if (!invitation) return {}
  const recorded = read<UnlockingInvitation>(records, `${unlocksPath(appID, uid)}/invitation`)
  const isRecorded = recorded?.key === key && recorded.email === invitation.email
  // An earlier record is kept, since it may say that the person has entered the invitation's code.
  if (!isRecorded) recordAndRedeemInvitation(records, appID, uid, {key, email: invitation.email, withoutCode: true})
  const {privileges, ...visible} = withoutAdminFields(invitation)
  return {invitation: visible}
}

/**
 * Whether the link between a first account (`linked`) and this person prevents linking a second account to the same
 * person. The second account has the person's e-mail address from the school's records. But the person may have given
 * up this address, and a stranger may have it now. This is possible in two cases:
 * - The address in the school's records is the same as when the first account was linked.
 * - The address in the school's records has changed, and so has the address of the first account. For a time, both may
 *   have been the same.
 */
function isBlockedBy(linked: LinkedAccount, {id, email}: Person, accounts: Call['accounts']) {
  const confirmedEmail = accounts.byID(linked.uid)?.owner
  const hasChangedEmail = confirmedEmail !== linked.owner && !isSameEmail(confirmedEmail, linked.email)
  return linked.personID === id && (isSameEmail(linked.email, email) || hasChangedEmail)
}

export const connecting = {
  /**
   * Returns whether the app is connected to a school, and whether the platform has accepted the school's invitation to
   * read its data. Visitors may ask, too, since the welcome screen depends on it.
   */
  'wf-check-integration': {
    who: 'anybody',
    run({records, appID}) {
      const school = schoolOf(records, appID)
      if (!school) return {success: true, status: 'NOT_CONNECTED'}
      const status = school.platform === 'accepted' ? 'CONNECTED' : 'NO_INVITATION_ACCEPTED'
      return {success: true, status, schoolID: school.id}
    },
  },

  'wf-authenticate-integration'(call) {
    const {records, body, appID} = call
    mustHavePrivilege(call, 'ManageUsers')
    mustBeEnabled(call, 'wrenfieldIntegrationEnabled', 'Wrenfield isn’t switched on for this app yet.')
    const agreement = {
      text: textIn(call, 'legalTermsAccepted'),
      acceptedAt: textIn(call, 'legalTermsAcceptanceTimestamp'),
    }
    limitTotalSize(agreement, maxAgreementLength)
    const people = authenticate(call, schoolIDs(records))
    const adminSchools = people.filter(({person}) => person.roles.includes('admin')).map(({schoolID}) => schoolID)
    // Only the school's admins may connect it. Once the school has given the platform access, all connected apps can
    // read its data.
    if (adminSchools.length === 0) throw new RefusedError('Only an admin of the school at Wrenfield can connect it.')
    const schoolID = adminSchools.length === 1 ? adminSchools[0] : adminSchools.find(id => id === body.schoolID)
    if (schoolID === undefined) {
      const schools = adminSchools.map(id => ({id, name: schoolAt(records, id)?.name ?? ''}))
      return {success: false, message: 'You are an admin of several schools. Please choose one.', schools}
    }
    const isNewSchool = schoolOf(records, appID)?.id !== schoolID
    const connection: Connection = {
      schoolID,
      connectedBy: call.caller.uid,
      connectedAt: call.now().toISOString(),
      agreement,
    }
    records.update({[connectionPath(appID)]: connection})
    if (isNewSchool) {
      skipExistingAnnouncements(call, appID)
      endSchoolAccessToMembers(call, appID)
    }
    return {success: true}
  },

  /**
   * Accepts the invitation by which the school gives the platform access to its data. Anybody may send this request:
   * the school's admin agreed to the access by sending the invitation.
   */
  'wf-accept-invitation-vantilo-account': {
    who: 'anybody',
    run(call) {
      const school = schoolOf(call.records, call.appID)
      if (school?.platform === 'invited') school.setPlatformInvitation('accepted')
    },
  },

  /**
   * Signs a person in with their account at the school. `ownAccount.ts` finds the account that the person has here, by
   * earlier sign-ins and by the e-mail address in the school's records. Otherwise, it creates an account.
   */
  'wf-sign-in-unauthenticated': {
    who: 'anybody',
    run(call) {
      const {accounts, records, appID} = call
      const school = mustHaveConnectedSchool(call)
      const person = authenticate(call, [school.id])[0]?.person
      if (!person?.email || !isEmail(person.email)) throw new RefusedError('Wrenfield has no address for this account.')
      const {id, first_name, last_name, email, phoneNumber = null, roles} = person
      releaseEmailFromOtherAccount(call, school, email)
      applyEmailCorrection(call, appID, school, person)
      const {account, isOpen} = accountOf(call, school, person)
      // The platform's staff can change every app, so no school may open their accounts.
      if (account && isStaff(account.uid)) throw new RefusedError('Please sign in with your password.')
      // The account's owner must first agree that the school may open it.
      if (account && !isOpen) {
        return {success: false, message: askOwnerForConsent(call, appID, school, person, account), isNextStep: true}
      }
      const uid = account?.uid ?? createAccount(call, school, person)
      const invitationFields = isSameEmail(email, accounts.byID(uid)?.email)
        ? redeemInvitationOf(call, appID, email, uid)
        : {}
      linkMember(call, appID, uid, school, person, true)
      unlockFor(call, appID, uid, {type: accountTypeFor(records, appID, roles[0])})
      return {
        success: true,
        firebaseAuthToken: accounts.customToken(uid),
        data: {
          id,
          school_id: school.id,
          first_name,
          last_name,
          email,
          ...(phoneNumber && {phoneNumber}),
          primaryRole: roles[0],
        },
        ...invitationFields,
      }
    },
  },

  /** Links members to people at the school by their confirmed e-mail addresses. */
  'wf-link-user-accounts'(call) {
    const {records, accounts, appID} = call
    mustHavePrivilege(call, 'ManageUsers')
    const school = mustHaveConnectedSchool(call)
    const users = school.all('users')
    const linkedAccounts = linkedAccountsAt(call, school)
    /**
     * The person at the school with the member's confirmed e-mail address. Undefined if the member is or was linked to
     * another person, or if the link of another account prevents it (`isBlockedBy`).
     */
    const personByAddress = (uid: string) => {
      const person = users.find(hasConfirmedEmailOf(accounts.byID(uid)))
      const isTaken =
        person &&
        linkedAccounts.some(account =>
          account.uid === uid ? account.personID !== person.id : isBlockedBy(account, person, accounts),
        )
      return isTaken ? undefined : person
    }
    const newlyLinkedWFUsers = membersOf(records, appID).flatMap(([uid, {wfIDs}]) => {
      const linked = personOf(call, appID, uid, school)
      if (linked && wfIDs) return []
      const person = linked ?? personByAddress(uid)
      if (!person) return []
      // Signing in through the school can create the link before the person joins. Then the member's record lacks it.
      if (linked) copyLinkToMember(records, appID, uid)
      else linkMember(call, appID, uid, school, person)
      return [{id: person.id, name: fullName(person)}]
    })
    return {success: true, data: {newlyLinkedWFUsers}}
  },

  /** From now on, members are notified of their school's announcements. */
  'wf-enable-recurring-announcement-listener'(call) {
    mustHavePrivilege(call, 'ManageUsers')
    mustHaveConnectedSchool(call)
    startAnnouncementListener(call)
  },
} satisfies Endpoints
