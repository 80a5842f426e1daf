import {randomInt} from 'node:crypto'
import {hasConfirmedEmail} from '../../accounts.ts'
import {read, readAll} from '../../records.ts'
import {isSameEmail} from '../../sameEmail.ts'
import {newSecret} from '../../tokens.ts'
import {fullName, type Person, type School, schoolAt} from '../../wrenfield/school.ts'
import type {Call, ServerContext} from '../contract.ts'
import {safeName} from '../emails.ts'
import {appNamesOf} from '../privileges.ts'
import {limitAutomaticEmails} from '../rateLimits.ts'
import {type LinkedAccount, linkedMembers} from './connection.ts'

/*
 * People can sign in to an app with their account at the connected school. The e-mail address in the school's records
 * decides which account they get here. But the school's admins could enter anybody's address there. So before somebody
 * gets into an existing account this way, its owner must agree through a mailed link.
 *
 * For a person without an account, the school creates one. This account has no owner until its e-mail address is
 * confirmed. Until then, the person can sign in through that school without consent, and the account can join only the
 * apps of that school.
 */

/**
 * The account that a person at this school signs in to. `owner` is the confirmed e-mail address of the account, and
 * `email` the person's address at the school. If one of them changes, the account's owner is asked for consent again.
 * For accounts without an owner, see `applyEmailCorrection`.
 */
type SchoolSignIn = {uid?: string; owner?: string; email?: string; asked?: ConsentRequest}
/**
 * A request for the consent of the account's owner. `code` is the secret in the mailed link. `number` is what the owner
 * has to enter on the page that the link opens, and `wrong` counts the wrong numbers. `validSince` is copied from the
 * account, where a new password changes it.
 */
type ConsentRequest = {uid: string; validSince: number; email: string; code: string; number: string; wrong?: number}

const signInPath = (school: number, person: number) => `/schoolSignIns/${school}/${person}`

export const consentPath = '/local/school-account'

/**
 * After this many wrong numbers, the mailed link becomes invalid. Otherwise somebody who reads the e-mail could try all
 * 900 numbers.
 */
const maxWrongNumbers = 3

/**
 * Makes the e-mail address of person A, who is signing in, available for A's account. If the account that the school
 * created for person B has this address, B's account gets the address that the school has for B. There are two causes:
 * - B has entered A's address in the app
 * - the school had stored A's address for B, and has corrected this
 */
export function releaseEmailFromOtherAccount({accounts}: ServerContext, school: School, email: string) {
  const account = accounts.byEmail(email)
  if (account?.madeFor?.school !== school.id) return
  const ownEmail = school.one('users', account.madeFor.person)?.email ?? ''
  if (!isSameEmail(ownEmail, email)) accounts.correctEmail(account, ownEmail)
}

/**
 * If the school corrects the e-mail address of a person for whom it created an account, the account gets the new
 * address, too. Otherwise e-mails would still go to the wrong one.
 */
export function applyEmailCorrection(
  {records, accounts}: ServerContext,
  appID: string,
  school: School,
  person: Person,
) {
  const {id, email = ''} = person
  const path = signInPath(school.id, id)
  const {uid, email: previousEmail = email} = read<SchoolSignIn>(records, path) ?? {}
  const account = uid ? accounts.byID(uid) : null
  // An account without an address needs one, even if the school has changed nothing since the last sign-in. It lost its
  // address in `releaseEmailFromOtherAccount`, and its new address still belonged to another account: for example, when
  // the school swapped the addresses of two people.
  if (!account?.madeFor || (account.email && isSameEmail(previousEmail, email))) return
  records.update({[`${path}/email`]: email})
  // Keep the account's address if the person has changed it in the app, or if the new one belongs to another account.
  if (!isSameEmail(account.email || previousEmail, previousEmail) || accounts.byEmail(email)) return
  accounts.correctEmail(account, email)
  // The member's profile shows the address, too.
  const emailPath = `/apps/${appID}/users/${account.uid}/email`
  if (records.get(emailPath)) records.update({[emailPath]: email})
}

/**
 * Takes away a school's access to the accounts that it created for an app's members. Called when the app is connected
 * to another school.
 */
export function endSchoolAccessToMembers({records, accounts}: ServerContext, appID: string) {
  for (const uid of Object.keys(records.get(`/apps/${appID}/users`) ?? {})) {
    const account = accounts.byID(uid)
    if (account?.madeFor) accounts.endSchoolAccess(account)
  }
}

/** The accounts that are or were linked to people at this school. Some may belong to somebody else now. */
export function linkedAccountsAt({records, accounts}: ServerContext, school: School): LinkedAccount[] {
  const signIns = Object.entries(readAll<SchoolSignIn>(records, `/schoolSignIns/${school.id}`))
  const fromSignIns = signIns.flatMap(([id, {uid, owner, email}]) =>
    uid ? {uid, personID: Number(id), owner, email} : [],
  )
  return [...fromSignIns, ...linkedMembers(records, school)].filter(({uid}) => accounts.byID(uid))
}

/**
 * The account that this person already has, if any. `isOpen` says whether the person may sign in to it through the
 * school without asking its owner.
 */
export function accountOf(context: ServerContext, school: School, person: Person) {
  const {records, accounts} = context
  const {uid, owner, email = person.email} = read<SchoolSignIn>(records, signInPath(school.id, person.id)) ?? {}
  const linkedAccount = uid ? accounts.byID(uid) : null
  const isTheirs = owner ? linkedAccount?.owner === owner : linkedAccount?.madeFor?.school === school.id
  if (linkedAccount && isTheirs && isSameEmail(email, person.email)) return {account: linkedAccount, isOpen: true}
  // The person may have changed their e-mail address in the app, so the account is also found by earlier links. In a
  // second account, they would miss their invoices.
  const earlierLinks = linkedAccountsAt(context, school).filter(({personID}) => personID === person.id)
  const candidates = [accounts.byEmail(person.email ?? ''), ...earlierLinks.map(({uid}) => accounts.byID(uid))]
  return {account: candidates.find(account => account?.email), isOpen: false}
}

export function createAccount({records, accounts}: ServerContext, school: School, {id, email = ''}: Person) {
  const {uid} = accounts.createForSchool(email, {school: school.id, person: id})
  const signIn: SchoolSignIn = {uid, email}
  records.update({[signInPath(school.id, id)]: signIn})
  return uid
}

type Account = NonNullable<ReturnType<typeof accountOf>['account']>

/**
 * Whether nothing has changed since the owner was asked: the account's e-mail address and password, and the person's
 * address at the school.
 */
const isStillValid = (request: ConsentRequest, {uid, validSince}: Account, {email}: Person) =>
  request.uid === uid && request.validSince === validSince && isSameEmail(request.email, email)

/**
 * Asks the account's owner by e-mail for consent. Returns the message for the person who is signing in. It contains a
 * number that has to be entered on the page to which the e-mail links. This proves that the account's owner and the
 * person who is signing in are the same.
 */
export function askOwnerForConsent(call: Call, appID: string, school: School, person: Person, account: Account) {
  const {records, send, ownURL} = call
  const {uid, email, validSince} = account
  limitAutomaticEmails(call, `school ${school.id}`, email)
  const path = `${signInPath(school.id, person.id)}/asked`
  const previous = read<ConsentRequest>(records, path)
  const secrets = {code: newSecret(), number: String(randomInt(100, 1000))}
  const request: ConsentRequest =
    previous && isStillValid(previous, account, person)
      ? previous
      : {uid, validSince, email: person.email ?? '', ...secrets}
  records.update({[path]: request})
  const link = {school: String(school.id), person: String(person.id), code: request.code}
  send({
    kind: 'email',
    to: email,
    subject: 'Was it you who signed in?',
    text: `Somebody has signed in to the app of ${safeName(appNamesOf(records, appID).full || school.name)} with the account that ${safeName(school.name)} has at Wrenfield for ${safeName(fullName(person))}.\n\nIf that was you, open this link, and then sign in there again. If it wasn’t, do nothing: your account stays closed to them.`,
    link: `${ownURL}${consentPath}?${new URLSearchParams(link)}`,
  })
  // The school may have another e-mail address for this person, and must not learn the account's address.
  const hint = email.replace(/^(.).*(?=@)/, '$1***')
  const instructions = `You have an account already. Please open the link that we have mailed to ${hint}, enter ${request.number} there, and sign in again.\n\nIf you can’t read mails there,`
  if (isSameEmail(email, person.email))
    return `${instructions} please ask your school’s office to correct your address.`
  return `${instructions} create another account, with ${person.email}, and then sign in here. Your bills and subscriptions then stay in the old account, and go on there: your school’s office can help you with them.`
}

export function countWrongNumber(
  {records}: ServerContext,
  {school, person, wrong}: NonNullable<ReturnType<typeof consentRequestAt>>,
) {
  const path = `${signInPath(school.id, person.id)}/asked`
  records.update(wrong + 1 < maxWrongNumbers ? {[`${path}/wrong`]: wrong + 1} : {[path]: null})
}

/** The request for consent to which a mailed link belongs. Null if the link is no longer valid. */
export function consentRequestAt({records, accounts}: ServerContext, link: URLSearchParams) {
  const [schoolID, personID] = [Number(link.get('school')), Number(link.get('person'))]
  const school = schoolAt(records, schoolID)
  const person = school?.one('users', personID)
  const request = read<SchoolSignIn>(records, signInPath(schoolID, personID))?.asked
  const account = request && accounts.byID(request.uid)
  if (!school || !person || !account || request.code !== link.get('code') || !isStillValid(request, account, person))
    return null
  return {school, person, account, number: request.number, wrong: request.wrong ?? 0}
}

/**
 * Allows this person to sign in to the account through the school. Returns whether the account's password was kept or
 * ended, or an empty text if it had none.
 */
export function giveConsent(context: ServerContext, request: NonNullable<ReturnType<typeof consentRequestAt>>) {
  const {records, accounts} = context
  const {school, person, account} = request
  // Another person at the school may have had and confirmed this e-mail address before, and may still know the
  // password.
  const isOfAnotherPerson = ({uid, personID}: LinkedAccount) => uid === account.uid && personID !== person.id
  const keepsPassword = hasConfirmedEmail(account) && !linkedAccountsAt(context, school).some(isOfAnotherPerson)
  if (!keepsPassword) accounts.confirmOwnerAndRemovePassword(account)
  const signIn: SchoolSignIn = {uid: account.uid, owner: account.email, email: person.email ?? ''}
  records.update({[signInPath(school.id, person.id)]: signIn})
  return account.passwordHash && (keepsPassword ? 'kept' : 'ended')
}
