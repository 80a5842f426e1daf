import type {Member} from '#/core/records'
import {type Changes, type Records, RefusedError, read, readAll} from '../../records.ts'
import {isSameEmail} from '../../sameEmail.ts'
import {type Person, type School, schoolAt} from '../../wrenfield/school.ts'
import type {Call, ServerContext} from '../contract.ts'
import {memberOf, mustBeMemberOrStaff, type SignedInCall} from '../privileges.ts'

/*
 * The records here say which school an app is connected to, and to which people at that school its members are linked.
 * They decide who sees which child, so clients can neither read nor write them.
 */

export type Connection = {
  schoolID: number
  connectedBy: string
  connectedAt: string
  agreement?: {text: string; acceptedAt: string}
}
export const connectionPath = (appID: string) => `/schoolConnections/${appID}`

/**
 * A member's link to a person at the school. It contains two e-mail addresses from the time of linking:
 * - `owner`: the confirmed address of the member's account, like `owner` in `Account`
 * - `email`: the person's address at the school. If it is missing, it was the same as `owner`
 */
type Link = NonNullable<Member['wfIDs']> & {owner?: string; email?: string}
const linkPath = (appID: string, uid: string) => `/schoolLinks/${appID}/${uid}`

/** The payers of all children. Unlike the records above, admins can read and write these. */
const payersPath = (appID: string) => `/apps/${appID}/wfChildren`
export const payerPath = (appID: string, childID: number | string) => `${payersPath(appID)}/${childID}/billingUserID`

/** The school that an app is connected to, even if the platform has no access to the school's data yet. */
export function schoolOf(records: Records, appID: string, origin = ''): School | null {
  const connection = read<Connection>(records, connectionPath(appID))
  return connection && schoolAt(records, connection.schoolID, origin)
}

export function mustHaveConnectedSchool({records, origin, appID}: Pick<Call, 'records' | 'origin' | 'appID'>): School {
  const school = schoolOf(records, appID, origin)
  if (school?.platform !== 'accepted') throw new RefusedError('Wrenfield is not connected here yet.')
  return school
}

/**
 * Returns a function that checks whether the account's owner has confirmed the e-mail address of this person at the
 * school.
 */
export const hasConfirmedEmailOf =
  (account: ReturnType<ServerContext['accounts']['byID']>) =>
  ({email}: Person) =>
    account?.owner === account?.email && isSameEmail(account?.email, email)

/**
 * The person at this school to whom a member is linked. If the account got a new owner after it was linked, the link
 * counts only if the new owner has confirmed the person's e-mail address.
 */
export function personOf(
  {records, accounts}: ServerContext,
  appID: string,
  uid: string,
  school: School,
): Person | undefined {
  const [link, account] = [read<Link>(records, linkPath(appID, uid)), accounts.byID(uid)]
  const person = link?.wfSchoolID === school.id ? school.one('users', Number(link.wfUserID)) : undefined
  return person && (link?.owner === account?.owner || hasConfirmedEmailOf(account)(person)) ? person : undefined
}

/**
 * An account that is linked to a person at a school. `owner` is the confirmed e-mail address of the account, and
 * `email` the person's address at the school, both at the time of linking.
 */
export type LinkedAccount = {uid: string; personID: number; owner?: string | undefined; email?: string | undefined}

/** The linked members of all apps that are connected to this school. */
export function linkedMembers(records: Records, {id}: School): LinkedAccount[] {
  const connections = readAll<Connection>(records, '/schoolConnections')
  const apps = Object.keys(connections).filter(appID => connections[appID]?.schoolID === id)
  const links = apps.flatMap(appID => Object.entries(readAll<Link>(records, `/schoolLinks/${appID}`)))
  return links.flatMap(([uid, {wfSchoolID, wfUserID, owner, email = owner}]) =>
    wfSchoolID === id ? {uid, personID: Number(wfUserID), owner, email} : [],
  )
}

/** Stores a link, and a copy in the member's record for the app's screens. */
export function linkMember(
  {records, accounts}: ServerContext,
  appID: string,
  uid: string,
  school: School,
  {id, email = ''}: Person,
  signedInWithWF?: true,
) {
  const wfIDs = {wfUserID: id, wfSchoolID: school.id, ...(signedInWithWF && {signedInWithWF})}
  records.update({[linkPath(appID, uid)]: {...wfIDs, owner: accounts.byID(uid)?.owner ?? null, email}})
  copyLinkToMember(records, appID, uid)
}

export function copyLinkToMember(records: Records, appID: string, uid: string) {
  const {owner, email, ...wfIDs} = read<Link>(records, linkPath(appID, uid)) ?? {}
  if (memberOf(records, appID, uid)) records.update({[`/apps/${appID}/users/${uid}/wfIDs`]: wfIDs})
}

/**
 * Returns the changes that remove former members (`leavers`) from these records:
 * - their links to people at the school. If they join again, the old links must not apply, since the school may have
 *   corrected its e-mail addresses meanwhile
 * - their entries as payers of children, so that somebody else can become the payer
 */
export function removeSchoolLinks(records: Records, appID: string, leavers: ReadonlySet<string>): Changes {
  const payers = readAll<{billingUserID?: string}>(records, payersPath(appID))
  const paidChildren = Object.keys(payers).filter(childID => leavers.has(payers[childID]?.billingUserID ?? ''))
  // Some people have a link although their member record has no copy of it: signing in through the school creates the
  // link before the person joins. So this covers all leavers.
  const paths = [
    ...[...leavers].map(uid => linkPath(appID, uid)),
    ...paidChildren.map(childID => payerPath(appID, childID)),
  ]
  return Object.fromEntries(paths.map(path => [path, null]))
}

/** The connected school, and the person there to whom the caller is linked. */
export function linkedCaller(call: SignedInCall) {
  mustBeMemberOrStaff(call)
  const school = mustHaveConnectedSchool(call)
  const person = personOf(call, call.appID, call.caller.uid, school)
  if (!person) {
    const {records, appID} = call
    const isSignInOff = records.get(`/apps/${appID}/content/globalConfig/wrenfieldConfig/ssoDisabled`) === true
    // Signing out leads to the app's own first screen or to the platform's, depending on the build.
    const help = isSignInOff
      ? 'please ask your school’s office.'
      : `sign out. If “join an app” appears, tap it and choose ${records.get(`/appsMetadata/${appID}/name`)}. Then tap “Sign in with Wrenfield”.`
    throw new RefusedError(`Your account isn’t linked with your school. To see your children here, ${help}`)
  }
  return {school, person}
}
