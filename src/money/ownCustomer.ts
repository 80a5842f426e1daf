import {RefusedError} from '#/core/outcomes'
import type {Customer} from '#/core/paymentRecords'
import {Database} from '#/services/Database'

/**
 * The current user's customer record, with their payment method. If the user has no such record yet, the server creates
 * it if `createCustomerIfDoesntExist` is set. If that isn't set, the promise rejects.
 */
export async function fetchOwnCustomer({createCustomerIfDoesntExist = false} = {}) {
  const reply = await Database.stripeConnectedAccountFetchCustomer({
    createCustomerIfDoesntExist,
    expandDefaultPaymentMethod: true,
  })
  if (!reply.id) throw new RefusedError(reply.message)
  return reply as Customer
}
