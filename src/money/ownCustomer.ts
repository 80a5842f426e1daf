import {RefusedError} from '#/core/outcomes'
import type {Customer} from '#/core/paymentRecords'
import {Database} from '#/services/Database'

/**
 * The current user's customer record, with their payment method. Rejects if there is none and it isn't created either.
 */
export async function fetchOwnCustomer({createCustomerIfDoesntExist = false} = {}) {
  const reply = await Database.stripeConnectedAccountFetchCustomer({
    createCustomerIfDoesntExist,
    expandDefaultPaymentMethod: true,
  })
  if (!reply.id) throw new RefusedError(reply.message)
  return reply as Customer
}
