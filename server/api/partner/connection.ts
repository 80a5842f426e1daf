import type {Member} from '#/core/records'
import {type Changes, type Records, Refusal, read, readAll} from '../../records.ts'
import {isSameAddress} from '../../sameAddress.ts'
import {type Person, type School, schoolAt} from '../../wrenfield/school.ts'
import type {Call, World} from '../contract.ts'
import {memberOf, mustBeMember, type Signed} from '../rights.ts'

/*
 * Which school an app is connected to, and which of its members is whom there. No access rule opens these places: what
 * they say decides who sees which child.
 */

export type Connection = {
  schoolID: number
  connectedBy: string
  connectedAt: string
  agreement?: {text: string; acceptedAt: string}
}
export const connectionAt = (appID: string) => `/schoolConnections/${appID}`

/** With the account's owner, and the e-mail address that the school had for the person, at the time of linking. */
type Link = NonNullable<Member['wfIDs']> & {owner?: string; email?: string}
const linkAt = (appID: string, uid: string) => `/schoolLinks/${appID}/${uid}`

/** Who pays for each child, which admins write too. */
const payersAt = (appID: string) => `/apps/${appID}/wfChildren`
export const payerAt = (appID: string, childID: number | string) => `${payersAt(appID)}/${childID}/billingUserID`

/** The school that an app is to be connected to, whether or not it has let the platform in. */
export function schoolOf(records: Records, appID: string, origin = ''): School | null {
  const connection = read<Connection>(records, connectionAt(appID))
  return connection && schoolAt(records, connection.schoolID, origin)
}

export function connectedSchool({records, origin, appID}: Pick<Call, 'records' | 'origin' | 'appID'>): School {
  const school = schoolOf(records, appID, origin)
  if (school?.platform !== 'accepted') throw new Refusal('Wrenfield is not connected here yet.')
  return school
}

/** Whether somebody has shown by mail that the address which the school has for a person is theirs. */
export const hasAddressOf =
  (account: ReturnType<World['accounts']['byID']>) =>
  ({email}: Person) =>
    account?.owner === account?.email && isSameAddress(account?.email, email)

/** Whom a member has been found to be at this school, unless their account is somebody else's by now. */
export function personOf({records, accounts}: World, appID: string, uid: string, school: School): Person | undefined {
  const [link, account] = [read<Link>(records, linkAt(appID, uid)), accounts.byID(uid)]
  const person = link?.wfSchoolID === school.id ? school.one('users', Number(link.wfUserID)) : undefined
  return person && (link?.owner === account?.owner || hasAddressOf(account)(person)) ? person : undefined
}

/** An account, and whom of a school it was found to be, with its owner and the person's address there at that time. */
export type Found = {uid: string; personID: number; owner?: string | undefined; email?: string | undefined}

/** Who was found to be whom in any app of this school. */
export function linkedAt(records: Records, {id}: School): Found[] {
  const connections = readAll<Connection>(records, '/schoolConnections')
  const apps = Object.keys(connections).filter(appID => connections[appID]?.schoolID === id)
  const links = apps.flatMap(appID => Object.entries(readAll<Link>(records, `/schoolLinks/${appID}`)))
  return links.flatMap(([uid, {wfSchoolID, wfUserID, owner, email = owner}]) =>
    wfSchoolID === id ? {uid, personID: Number(wfUserID), owner, email} : [],
  )
}

/** Keeps the link, and its copy in the member's record, which screens read. */
export function link(
  {records, accounts}: World,
  appID: string,
  uid: string,
  school: School,
  {id, email = ''}: Person,
  signedInWithWF?: true,
) {
  const wfIDs = {wfUserID: id, wfSchoolID: school.id, ...(signedInWithWF && {signedInWithWF})}
  records.update({[linkAt(appID, uid)]: {...wfIDs, owner: accounts.byID(uid)?.owner ?? null, email}})
  copyLink(records, appID, uid)
}

export function copyLink(records: Records, appID: string, uid: string) {
  const {owner, email, ...wfIDs} = read<Link>(records, linkAt(appID, uid)) ?? {}
  if (memberOf(records, appID, uid)) records.update({[`/apps/${appID}/users/${uid}/wfIDs`]: wfIDs})
}

/**
 * Whoever was removed pays for no child any more, so that somebody else can take that over. Should they come back, they
 * are found anew: meanwhile the school may have corrected whose address is whose.
 */
export function endLinks(records: Records, appID: string, leavers: ReadonlySet<string>): Changes {
  const payers = readAll<{billingUserID?: string}>(records, payersAt(appID))
  const paid = Object.keys(payers).filter(childID => leavers.has(payers[childID]?.billingUserID ?? ''))
  // A link may be older than the membership: it comes with signing in.
  const places = [...[...leavers].map(uid => linkAt(appID, uid)), ...paid.map(childID => payerAt(appID, childID))]
  return Object.fromEntries(places.map(place => [place, null]))
}

/** The caller as somebody of the connected school. */
export function linkedCaller(call: Signed) {
  mustBeMember(call)
  const school = connectedSchool(call)
  const person = personOf(call, call.appID, call.caller.uid, school)
  if (!person) {
    const {records, appID} = call
    const isSignInOff = records.get(`/apps/${appID}/content/globalConfig/wrenfieldConfig/ssoDisabled`) === true
    // Signing out leads to the app's own first screen or to the platform's, depending on the build.
    const help = isSignInOff
      ? 'please ask your school’s office.'
      : `sign out. If “join an app” appears, tap it and choose ${records.get(`/appsMetadata/${appID}/name`)}. Then tap “Sign in with Wrenfield”.`
    throw new Refusal(`Your account isn’t linked with your school. To see your children here, ${help}`)
  }
  return {school, person}
}
