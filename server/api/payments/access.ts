import type {CommerceConfig} from '#/data/commerce'
import {RefusedError, read} from '../../records.ts'
import type {Call} from '../contract.ts'
import {hasPrivilege, mustBeMemberOrStaff, mustHavePrivilege, type SignedInCall} from '../privileges.ts'
import {customerOf} from './payers.ts'
import type {PaymentAccount} from './processor.ts'

/*
 * Access to an app's account at the payment processor. The functions that are named after a role refuse everybody else,
 * except for the platform's staff.
 *
 * Records are only looked up in the account of the app that the request names. Otherwise anybody could create an app,
 * manage its payments, and so get access to the records of other apps.
 */

export function paymentAccountOf(
  {records, processor}: Pick<Call, 'records' | 'processor'>,
  appID: string,
): PaymentAccount | null {
  const config = read<CommerceConfig>(records, `/apps/${appID}/commerce/config`)
  const accountID = config?.stripeConnect?.accountID
  return accountID ? processor.account(accountID) : null
}

/** The account, for public data. Refuses only if the app takes no payments. */
export function paymentAccountForAnybody(call: Call): PaymentAccount {
  const account = paymentAccountOf(call, call.appID)
  if (!account) throw new RefusedError('This app takes no payments yet.')
  return account
}

/** The account, for payments admins. They may see and change everything in it. */
export function paymentAccountIfPaymentsAdmin(call: SignedInCall): PaymentAccount {
  mustHavePrivilege(call, 'Commerce')
  return paymentAccountForAnybody(call)
}

/** The account, for data that all members may see: whether the app takes payments, and what it sells. */
export function paymentAccountIfMember(call: SignedInCall): PaymentAccount {
  mustBeMemberOrStaff(call)
  return paymentAccountForAnybody(call)
}

/** Access to invoices and related records. Members see their own, payments admins see all. */
export function billingAccessForMember(call: SignedInCall) {
  const account = paymentAccountIfMember(call)
  const isPaymentsAdmin = hasPrivilege(call.records, account.appID, call.caller, 'Commerce')
  const customer = customerOf(call.records, account, call.caller.uid)
  return {
    account,
    isPaymentsAdmin,
    /** The caller's own customer record, if there is one. */
    customer,
    /** Whether the caller may see the records of this customer. */
    canSee: (customerID: string) => isPaymentsAdmin || customerID === customer?.id,
  }
}
export type MemberAccess = ReturnType<typeof billingAccessForMember>
