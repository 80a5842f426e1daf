import {type Records, RefusedError} from '../../records.ts'
import {type EmailLookup, emailOf} from '../inbox.ts'
import {memberOf, nameOf} from '../privileges.ts'
import type {Customer, PaymentAccount} from './processor.ts'

/** The customer record of a member. Null if there is none, or if the user isn't a member. */
export function customerOf(records: Records, {appID, customers}: PaymentAccount, uid: string): Customer | null {
  const member = memberOf(records, appID, uid)
  if (!member) return null
  // Members who have left and joined again get their old customer record, with its invoices.
  return customers.find(member.commerce?.stripeCustomerID ?? '') ?? customers.list({userID: uid})[0] ?? null
}

/** The customer record of a member, with their current name and e-mail address. Creates it if there is none. */
export function ensureCustomer(
  context: EmailLookup & {records: Records},
  account: PaymentAccount,
  uid: string,
): Customer {
  const {records} = context
  const {appID, customers} = account
  const member = memberOf(records, appID, uid)
  if (!member) throw new RefusedError('Only members of this app can be billed.')
  const {phoneNumber: phone} = member
  const details = {userID: uid, name: nameOf(member), email: emailOf(context, uid), ...(phone && {phone})}
  const existing = customerOf(records, account, uid)
  const isCurrent =
    existing && Object.entries(details).every(([field, value]) => Reflect.get(existing, field) === value)
  const customer = isCurrent ? existing : existing ? customers.update(existing.id, details) : customers.create(details)
  const path = `/apps/${appID}/users/${uid}/commerce/stripeCustomerID`
  if (records.get(path) !== customer.id) records.update({[path]: customer.id})
  return customer
}
