import {read} from '../records.ts'
import type {World} from './contract.ts'

/**
 * What an account has shown to get into a private app or a locked account type: a passcode, or the code of an invitation.
 * The access rules compare it as somebody joins. So a new passcode closes the door again to all who haven't come in, and
 * so does an admin who takes the invitation back or corrects its address.
 */
export const openedTo = (appID: string, uid: string) => `/opened/${appID}/${uid}`

/** The invitation whose code was shown, and for whom it was then. A school may also say whose it is, `withoutCode`. */
export type Shown = {key: string; email: string; withoutCode?: true}

/** Notes the passcode as it stands, also for somebody whom a school's word lets in. */
export function openFor(
  {records}: Pick<World, 'records'>,
  appID: string,
  uid: string,
  {app, type}: {app?: true; type?: string | undefined},
) {
  const passcode = (place: string) => read<string>(records, `/apps/${appID}/security/${place}lockedPasscode`) ?? ''
  records.update({
    ...(app && {[`${openedTo(appID, uid)}/app`]: passcode('')}),
    ...(type && {[`${openedTo(appID, uid)}/types/${type}`]: passcode(`accountTypes/${type}/`)}),
  })
}
