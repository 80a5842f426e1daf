import {fetchOwnCustomer} from '#/money/ownCustomer'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'

const fetchCustomer = async () =>
  Rex.getConfig()?.commerceBillingEnabled ? fetchOwnCustomer({createCustomerIfDoesntExist: true}) : undefined

/** The member as a payer, where the app sends bills. Without an answer the payments ask for themselves. */
export const useCustomer = () => useRead(fetchCustomer, [])
