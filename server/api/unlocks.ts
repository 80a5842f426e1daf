import {read} from '../records.ts'
import type {ServerContext} from './contract.ts'

/**
 * The path where the server records what lets an account into a private app or a locked account type: the passcodes
 * that the person has entered, and their invitation. When the person joins, access rules compare this record with the
 * current passcode and invitation. So people who haven't joined yet are locked out again if an admin changes the
 * passcode, removes the invitation or corrects the e-mail address in it.
 */
export const unlocksPath = (appID: string, uid: string) => `/opened/${appID}/${uid}`

/** The invitation with which an account gets into an app. */
export type UnlockingInvitation = {
  key: string
  /** The invited address when this was recorded. If an admin corrects it later, the invitation no longer counts. */
  email: string
  /** The person hasn't shown the invitation's code, but their school has confirmed who they are. */
  withoutCode?: true
}

/**
 * Records that this account has shown the current passcode of the app, of an account type, or both. Also used for
 * people whom their school lets in without a passcode.
 */
export function unlockFor(
  {records}: Pick<ServerContext, 'records'>,
  appID: string,
  uid: string,
  {app, type}: {app?: true; type?: string | undefined},
) {
  const passcode = (path: string) => read<string>(records, `/apps/${appID}/security/${path}lockedPasscode`) ?? ''
  records.update({
    ...(app && {[`${unlocksPath(appID, uid)}/app`]: passcode('')}),
    ...(type && {[`${unlocksPath(appID, uid)}/types/${type}`]: passcode(`accountTypes/${type}/`)}),
  })
}
