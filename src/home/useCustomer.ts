import type {Customer} from '#/core/paymentRecords'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'

async function fetchCustomer() {
  if (!Rex.getConfig()?.commerceBillingEnabled) return
  const reply = await Database.stripeConnectedAccountFetchCustomer({
    createCustomerIfDoesntExist: true,
    expandDefaultPaymentMethod: true,
  })
  // `expandDefaultPaymentMethod` makes the reply a `Customer`.
  if (reply.id) return reply as Customer
}

/** The member as a payer, where the app sends bills. Without an answer the payments ask for themselves. */
export const useCustomer = () => useRead(fetchCustomer, [])
