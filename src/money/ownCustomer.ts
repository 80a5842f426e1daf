import {Refused} from '#/core/outcomes'
import type {Customer} from '#/core/paymentRecords'
import {Database} from '#/services/Database'

/** The signed-in payer, and how they pay. Without an answer that names them, nothing is known of either. */
export async function fetchOwnCustomer({createCustomerIfDoesntExist = false} = {}) {
  const reply = await Database.stripeConnectedAccountFetchCustomer({
    createCustomerIfDoesntExist,
    expandDefaultPaymentMethod: true,
  })
  if (!reply.id) throw new Refused(reply.message)
  return reply as Customer
}
