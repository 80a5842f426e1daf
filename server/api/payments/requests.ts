import {RefusedError} from '../../records.ts'
import {wrenfieldIDAsText} from '../body.ts'
import type {RequestWith} from '../contract.ts'
import type {MemberAccess} from './access.ts'

// Reads fields that several payment requests have in common.

/**
 * An amount in whole cents. The app may send fractions, since it calculates with dollars: 1998.9999999999998 for
 * $19.99.
 */
export function checkedCents(value: unknown) {
  if (typeof value !== 'number' || !(value >= 0 && value <= 99_999_999)) {
    throw new RefusedError('An amount is a number from $0 to $999,999.99.')
  }
  return Math.round(value)
}

export function wholeNumberIn<Field extends string>(
  {body}: RequestWith<Field>,
  field: NoInfer<Field>,
  min: number,
  max: number,
) {
  const value: unknown = body[field]
  if (value == null) return undefined
  if (!Number.isInteger(value) || Number(value) < min || Number(value) > max) {
    throw new RefusedError(`${field} is a whole number from ${min} to ${max}.`)
  }
  return Number(value)
}

/** The id of a child at the connected school. */
export function childIDIn({body: {wfChildID}}: RequestWith<'wfChildID'>) {
  if (wfChildID == null) return undefined
  const id = wrenfieldIDAsText(wfChildID)
  if (!id) throw new RefusedError('There is no such child.')
  return id
}

/** An id that no customer has: lists of records for this id are empty. */
const noCustomer = 'nobody'

/**
 * The id of the customer whose records are listed. Undefined lists the records of all customers, which only payments
 * admins may do.
 */
export function customerIDIn(
  {body: {stripeCustomerID: customerID}}: RequestWith<'stripeCustomerID'>,
  access: MemberAccess,
) {
  if (customerID == null) return access.isPaymentsAdmin ? undefined : (access.customer?.id ?? noCustomer)
  if (typeof customerID !== 'string' || !access.canSee(customerID))
    throw new RefusedError('You can only see your own payments.')
  return customerID
}

/**
 * Returns the newest entries, the newest first, up to the requested limit. 0 means no limit. If entries have the same
 * time, the last one in `entries` counts as the newest.
 */
export function newest<Entry>(call: RequestWith<'limit'>, entries: Entry[], timeOf: (entry: Entry) => number) {
  const limit = wholeNumberIn(call, 'limit', 0, 1_000_000)
  return entries
    .toReversed()
    .sort((a, b) => timeOf(b) - timeOf(a))
    .slice(0, limit || undefined)
}

/** Sorts by age, the oldest first. */
export const oldestFirst = (a: {created?: number}, b: {created?: number}) => (a.created ?? 0) - (b.created ?? 0)
