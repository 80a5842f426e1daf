import {randomBytes, randomInt} from 'node:crypto'
import type {AppMetadata} from '#/core/records'
import {isSameAddress} from '../../sameAddress.ts'
import {fullName, type Person, type School} from '../../wrenfield/school.ts'
import type {Call, Records, World} from '../contract.ts'
import {limit} from '../guessing.ts'
import {memberOf, namesOf, read} from '../rights.ts'
import {memberLinkedTo, schoolOf} from './connection.ts'

/*
 * A school's admins choose whose address stands in its records. So the school opens an account only after its owner has
 * agreed, by the link of a mail, or if it has made it for that person, and then no further than to its own apps.
 */

/** Which account belongs to somebody of a school, as long as that has the same owner; and whose owner is being asked. */
type Tie = {
  uid?: string
  ownerSince?: number
  /** What the school had for them when the owner agreed: the one whom it has corrected since may be somebody else. */
  email?: string
  isMadeBySchool?: true
  asked?: {uid: string; code: string; number: string; until: number; validSince?: number}
}
const tieAt = (schoolID: number, personID: number) => `/schoolSignIns/${schoolID}/${personID}`

export const consentPage = '/local/school-account'

const day = 24 * 3600_000

function leadsElsewhere(records: Records, uid: string, schoolID: number) {
  const apps = read<Record<string, AppMetadata>>(records, '/appsMetadata') ?? {}
  const isIn = (appID: string) => apps[appID]?.creator === uid || memberOf(records, appID, uid) !== null
  return Object.keys(apps).some(appID => isIn(appID) && schoolOf(records, appID)?.id !== schoolID)
}

/** The account that this person has already, and whether the school may open it. */
export function accountOf({records, accounts, now}: World, appID: string, school: School, person: Person) {
  const tie = read<Tie>(records, tieAt(school.id, person.id)) ?? {}
  const {uid, ownerSince, email = person.email, isMadeBySchool, asked} = tie
  const accountAt = (uid: string | undefined) => (uid ? accounts.byID(uid) : null)
  const tied = accountAt(uid)
  if (tied && tied.ownerSince === ownerSince && isSameAddress(email, person.email)) {
    return {account: tied, isOpen: !isMadeBySchool || !leadsElsewhere(records, tied.uid, school.id)}
  }
  // An owner who hasn't answered for a day is somebody else by now, as after a mistyped address.
  const isLost = asked !== undefined && asked.until < now().getTime()
  const former = isLost ? null : (tied ?? accountAt(memberLinkedTo(records, appID, school, person)))
  return {account: accountAt(accounts.byEmail(person.email ?? '')?.uid) ?? former, isOpen: false}
}

type Account = NonNullable<ReturnType<typeof accountOf>['account']>

/**
 * An account that the school has made for somebody else may have this person's address, by a change there or by a mistake
 * that the school has corrected. Unless it was shown to be theirs, they get back what the school has for them.
 */
export function freeAddress({records, accounts}: World, school: School, {email = ''}: Person) {
  const holder = accounts.byEmail(email)
  if (!holder || accounts.byID(holder.uid)?.emailVerified) return
  const ties = read<Record<string, Tie>>(records, `/schoolSignIns/${school.id}`) ?? {}
  const isTheirs = ({uid, isMadeBySchool}: Tie = {}) => isMadeBySchool && uid === holder.uid
  const whose = Object.keys(ties).find(personID => isTheirs(ties[personID]))
  if (!whose) return
  // Nothing, when they have left the school.
  const {email: theirs = ''} = school.one('users', Number(whose)) ?? {}
  if (!isSameAddress(theirs, email)) accounts.correct(holder.uid, theirs)
}

export function createAccount(world: World, school: School, person: Person, email: string) {
  const uid = world.accounts.createFor(email, school.id)
  const tie: Tie = {uid, isMadeBySchool: true}
  world.records.update({[tieAt(school.id, person.id)]: tie})
  return uid
}

/**
 * Asks the owner, at the address that the account has and not at that of the school's records. Gives the number that
 * whoever signs in is shown and the owner has to know: it is one person, and not two who take each other's word.
 */
export function askOwner(call: Call, appID: string, school: School, person: Person, account: Account) {
  const {uid, email, validSince = 0} = account
  const {records, now, send, home} = call
  limit(call, `letters to ${uid}`, 5)
  const place = `${tieAt(school.id, person.id)}/asked`
  const before = read<Tie['asked']>(records, place)
  // The link of an earlier mail works on, unless the account has got another address or password since.
  const isStillOpen = before?.uid === uid && before.validSince === validSince && before.until > now().getTime()
  const {code, number} = isStillOpen
    ? before
    : {code: randomBytes(24).toString('base64url'), number: String(randomInt(100, 1000))}
  records.update({[place]: {uid, code, number, until: now().getTime() + day, validSince}})
  send({
    kind: 'email',
    to: email,
    subject: 'Was it you who signed in?',
    text: `Somebody has signed in to the app of ${namesOf(records, appID).full || school.name} with the account that ${school.name} has at Wrenfield for ${fullName(person)}.\n\nIf that was you, open this link, and then sign in there again. If it wasn’t, do nothing: your account stays closed to them.`,
    link: `${home}${consentPage}?${new URLSearchParams({school: String(school.id), person: String(person.id), code})}`,
  })
  return number
}

/** What somebody is asked who has followed the link, or null when it no longer works. */
export function openQuestion({records, accounts, now}: World, link: URLSearchParams) {
  const [schoolID, personID] = [Number(link.get('school')), Number(link.get('person'))]
  const place = tieAt(schoolID, personID)
  const asked = read<Tie>(records, place)?.asked
  const account = asked && accounts.byID(asked.uid)
  const isRight = account && asked.code === link.get('code') && asked.validSince === (account.validSince ?? 0)
  if (!isRight || asked.until < now().getTime()) return null
  return {place, uid: account.uid, email: account.email, number: asked.number, schoolID, personID}
}

type Question = NonNullable<ReturnType<typeof openQuestion>>

/** Nobody can try one number after the other. */
export const withdrawQuestion = ({records}: World, {place}: Question) => records.update({[`${place}/asked`]: null})

export function agree(world: World, {place, uid, email}: Question, person: Person) {
  const hasEndedPassword = world.accounts.own(uid)
  const ownerSince = world.accounts.byID(uid)?.ownerSince
  const tie: Tie = {uid, ...(ownerSince && {ownerSince}), ...(person.email && {email: person.email})}
  world.records.update({[place]: tie})
  if (!hasEndedPassword) return
  world.send({
    kind: 'email',
    to: email,
    subject: 'Your former password has ended',
    text: 'You have signed in with your school’s account. Your former password no longer works: to have a new one, tap “Forgot password?” where you log in.',
  })
}
