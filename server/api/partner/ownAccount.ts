import {randomBytes} from 'node:crypto'
import type {AppMetadata} from '#/core/records'
import type {Person, School} from '../../wrenfield/school.ts'
import type {Call, Records, World} from '../contract.ts'
import {limit} from '../guessing.ts'
import {memberOf, namesOf, read} from '../rights.ts'
import {memberLinkedTo, schoolOf} from './connection.ts'

/*
 * A school's admins choose whose address stands in its records. Their word opens an account that leads to nothing but the
 * school's own apps. One that leads to more opens after its owner has agreed once, by the link of a mail.
 */

/** Whose account somebody of a school may open: as long as there is a code, its owner hasn't agreed. */
type Consent = {uid: string; code?: string; until?: number}
const consentAt = (schoolID: number, personID: number) => `/schoolSignIns/${schoolID}/${personID}`

export const consentPage = '/local/school-account'

const day = 24 * 3600_000

function leadsElsewhere(records: Records, uid: string, schoolID: number) {
  const apps = read<Record<string, AppMetadata>>(records, '/appsMetadata') ?? {}
  const isIn = (appID: string) => apps[appID]?.creator === uid || memberOf(records, appID, uid) !== null
  return Object.keys(apps).some(appID => isIn(appID) && schoolOf(records, appID)?.id !== schoolID)
}

/** What a new account of somebody from a school is called. */
export const newAccountID = ({id}: Person) => `wrenfield${String(id).padStart(19, '0')}`

/** The account that this person has already. Who has changed their address here is still the same person at the school. */
export function accountOf({records, accounts}: World, appID: string, school: School, person: Person) {
  const consent = read<Consent>(records, consentAt(school.id, person.id))
  const agreed = consent && !consent.code && accounts.byID(consent.uid)
  if (agreed) return {account: agreed, isOpen: true, isAgreed: true}
  const linked = memberLinkedTo(records, appID, school, person)
  const known = linked ? accounts.byID(linked) : accounts.byEmail(person.email ?? '')
  const account = known ?? accounts.byID(newAccountID(person))
  return {account, isOpen: !account || !leadsElsewhere(records, account.uid, school.id)}
}

type Account = NonNullable<ReturnType<typeof accountOf>['account']>

/** Asks the owner, at the address that the account has and not at that of the school's records. */
export function askOwner(call: Call, appID: string, school: School, person: Person, {uid, email}: Account) {
  const {records, now, send, origin} = call
  limit(call, `letters to ${uid}`, 5)
  const place = consentAt(school.id, person.id)
  const before = read<Consent>(records, place)
  const isStillOpen = before?.uid === uid && (before.until ?? 0) > now().getTime()
  // The link of an earlier mail works on.
  const code = (isStillOpen && before.code) || randomBytes(24).toString('base64url')
  records.update({[place]: {uid, code, until: now().getTime() + day}})
  send({
    kind: 'email',
    to: email,
    subject: 'Was it you who signed in?',
    text: `Somebody has signed in to the app of ${namesOf(records, appID).full || school.name} with an account that ${school.name} has at Wrenfield.\n\nIf that was you, open this link, and then sign in there again. If it wasn’t, do nothing: your account stays closed to them.`,
    link: `${origin}${consentPage}?${new URLSearchParams({school: String(school.id), person: String(person.id), code})}`,
  })
}

/** The address is its owner's. A password that somebody else may have chosen for it ends, and mostly that was their own. */
export function confirmOwner({accounts, send}: World, uid: string, by = '') {
  const account = accounts.byID(uid)
  if (!account || !accounts.confirm(uid, by)) return
  send({
    kind: 'email',
    to: account.email,
    subject: 'Your former password has ended',
    text: 'You have signed in with your school’s account. Your former password no longer works: to have a new one, tap “Forgot password?” where you log in.',
  })
}

/** What somebody is asked who has followed the link, or null when it no longer works. */
export function openQuestion({records, accounts, now}: World, link: URLSearchParams) {
  const [schoolID, personID] = [Number(link.get('school')), Number(link.get('person'))]
  const place = consentAt(schoolID, personID)
  const consent = read<Consent>(records, place)
  const account = consent && accounts.byID(consent.uid)
  const isRight = consent?.code !== undefined && consent.code === link.get('code')
  if (!account || !isRight || (consent.until ?? 0) < now().getTime()) return null
  return {place, uid: account.uid, email: account.email, schoolID}
}

export function agree(world: World, {place, uid}: {place: string; uid: string}) {
  const consent: Consent = {uid}
  world.records.update({[place]: consent})
  confirmOwner(world, uid)
}
