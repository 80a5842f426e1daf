import type {CommerceConfig} from '#/data/commerce'
import {Refusal, read} from '../../records.ts'
import type {Call} from '../contract.ts'
import {holds, mustBeMember, mustHold, type Signed} from '../rights.ts'
import {customerOf} from './payers.ts'
import type {Account} from './processor.ts'

/*
 * Who may do what. A record is only ever looked up below the account of the app that the request names: anybody can
 * make an app and manage the payments there.
 */

export function accountOf({records, processor}: Pick<Call, 'records' | 'processor'>, appID: string): Account | null {
  const config = read<CommerceConfig>(records, `/apps/${appID}/commerce/config`)
  const accountID = config?.stripeConnect?.accountID
  return accountID ? processor.account(accountID) : null
}

/** For what visitors may see too. */
export function accountIn(call: Call): Account {
  const account = accountOf(call, call.appID)
  if (!account) throw new Refusal('This app takes no payments yet.')
  return account
}

/** Whoever may manage the app's payments: for everything of the account, and all customers. */
export function asOffice(call: Signed): Account {
  mustHold(call, 'Commerce')
  return accountIn(call)
}

/** What every member may know: whether the app takes payments, and what it sells. */
export function asMember(call: Signed): Account {
  mustBeMember(call)
  return accountIn(call)
}

/** For bills and what belongs to them: members see their own, and the office everybody's. */
export function asViewer(call: Signed) {
  const account = asMember(call)
  const isOffice = holds(call.records, account.appID, call.caller, 'Commerce')
  const customer = customerOf(call.records, account, call.caller.uid)
  return {
    account,
    isOffice,
    /** The caller's own one, if there is any. */
    customer,
    /** Whether the caller may see what belongs to this customer. */
    sees: (customerID: string) => isOffice || customerID === customer?.id,
  }
}
export type Viewer = ReturnType<typeof asViewer>
