import {read} from '../records.ts'
import type {ServerContext} from './contract.ts'

/**
 * What an account has shown to get into a private app or a locked account type: a passcode, or the code of an
 * invitation. The access rules compare it with the current one when the person joins. So everybody who hasn't joined
 * yet is locked out again if the passcode is changed, or if an admin removes the invitation or corrects its e-mail
 * address.
 */
export const unlocksPath = (appID: string, uid: string) => `/opened/${appID}/${uid}`

/**
 * The invitation whose code was shown, with its e-mail address at that time. With `withoutCode`, no code was shown, but
 * the person's school has confirmed that the invitation is theirs.
 */
export type ShownInvitation = {key: string; email: string; withoutCode?: true}

/** Records the current passcode as shown by this account. Also used for people whom their school lets in without it. */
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
