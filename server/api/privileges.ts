import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {GlobalConfig, Member} from '#/core/records'
import {platform} from '../../builds/settings.ts'
import type {Write} from '../database/tree.ts'
import {type Records, RefusedError, read, readAll} from '../records.ts'
import type {Call, Caller} from './contract.ts'

const privilegeTexts: Record<PrivilegeKey, string> = {
  ManageUsers: 'manage members',
  EditAllPortals: 'edit all screens',
  PushNotifications: 'send notifications',
  HomeScreenBanner: 'set the banner message',
  TextAndCall: 'text and call members',
  Commerce: 'manage payments',
  GlobalConfig: 'change the app’s settings',
  EditAccountTypes: 'edit account types',
  EditUserGroups: 'edit groups',
  EditDefaultPortals: 'arrange everybody’s home screen',
  Publish: 'publish the app',
}

export type SignedInCall<Field extends string = never> = Call<Field> & {caller: Caller}

export const appNamesOf = (records: Records, appID: string) =>
  read<NonNullable<GlobalConfig['names']>>(records, `/apps/${appID}/content/globalConfig/names`) ?? {}

export const isStaff = (uid: string) => platform.superAdminUserIDs.includes(uid)

/** A member's record, or null. Only people whose record in the app has an e-mail address are members. */
export function memberOf(records: Records, appID: string, uid: string) {
  const member = read<Member>(records, `/apps/${appID}/users/${uid}`)
  return member?.email ? member : null
}

/** All members, with their ids. */
export const membersOf = (records: Records, appID: string) =>
  Object.entries(readAll<Member>(records, `/apps/${appID}/users`)).filter(([, {email}]) => email)

/** The members whose records are changed by these writes, with the path below each record. */
export const changedMembers = (writes: Pick<Write, 'keys'>[]) =>
  writes.flatMap(({keys: [top, appID, part, uid, ...below]}) =>
    top === 'apps' && appID && part === 'users' && uid ? {appID, uid, below} : [],
  )

/**
 * Whether the member has completed the sign-up. After an interrupted sign-up, the record has an e-mail address, but
 * neither a name nor an account type. The member then needs their invitation again to continue.
 */
export const hasJoined = (member: Member | null): member is Member =>
  Boolean(member?.email) && (member?.firstName !== undefined || member?.type !== undefined)

export const nameOf = (member: Member | null) =>
  [member?.firstName, member?.lastName].filter(Boolean).join(' ') || 'Somebody'

/** Refuses other callers than members and staff. Returns null for staff who haven't joined the app. */
export function mustBeMemberOrStaff({records, caller, appID}: SignedInCall) {
  const member = memberOf(records, appID, caller.uid)
  if (!member && !caller.staff) throw new RefusedError('Only members of this app can do that.')
  return member
}

/** The person whose privileges are checked: the caller, or the person who scheduled something earlier. */
export type Actor = Pick<Caller, 'uid' | 'staff'>

/** Whether this person has at least one of the privileges. */
export const hasPrivilege = (records: Records, appID: string, {uid, staff}: Actor, ...keys: PrivilegeKey[]) =>
  staff || keys.some(key => memberOf(records, appID, uid)?.privileges?.[key])

type CallerInApp = {records: Records; appID: string; caller: Actor}

export function mustHavePrivilege({records, appID, caller}: CallerInApp, key: PrivilegeKey) {
  if (!hasPrivilege(records, appID, caller, key))
    throw new RefusedError(`Only admins who may ${privilegeTexts[key]} can do that.`)
}

/** Refuses the request if this feature is off. Only staff can turn it on for an app. */
export function mustBeEnabled(
  {records, appID}: Pick<Call, 'records' | 'appID'>,
  feature: 'commerceEnabled' | 'commerceBillingEnabled' | 'wrenfieldIntegrationEnabled',
  refusal: string,
) {
  if (!read<GlobalConfig>(records, `/apps/${appID}/content/globalConfig`)?.[feature]) throw new RefusedError(refusal)
}

export const mustBeStaff = ({caller}: SignedInCall) => {
  if (!caller.staff) throw new RefusedError('Only the platform’s own staff can do that.')
}

/**
 * Whether this person may edit the screen `navName`. Without `navName`: whether they may edit at least one screen.
 * Members can be editors of single screens without being admins.
 */
export function canEditScreens(records: Records, appID: string, actor: Actor, navName?: string) {
  const admins = readAll<{editors?: Record<string, boolean>}>(records, `/apps/${appID}/content/allPortals/admins`)
  const screens = navName ? [navName] : Object.keys(admins)
  const isEditor = screens.some(screen => admins[screen]?.editors?.[actor.uid])
  return (
    (isEditor && memberOf(records, appID, actor.uid) !== null) || hasPrivilege(records, appID, actor, 'EditAllPortals')
  )
}
