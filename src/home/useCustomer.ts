import {useEffect, useState} from 'react'
import type {Customer} from '#/core/paymentRecords'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

/** The member as a payer, where the app sends bills. */
export function useCustomer() {
  const [customer, setCustomer] = useState<Customer>()
  useEffect(() => {
    if (!Rex.getConfig()?.commerceBillingEnabled) return
    Database.stripeConnectedAccountFetchCustomer({
      createCustomerIfDoesntExist: true,
      expandDefaultPaymentMethod: true,
    }).then(
      reply => {
        // The payment method comes whole, as asked.
        if (reply.id) setCustomer(reply as Customer)
      },
      () => {},
    )
  }, [])
  return customer
}
