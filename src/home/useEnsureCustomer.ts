import {fetchOwnCustomer} from '#/money/ownCustomer'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'

const fetchCustomer = async () =>
  Rex.getConfig()?.commerceBillingEnabled ? fetchOwnCustomer({createCustomerIfDoesntExist: true}) : undefined

/**
 * The member's record at the payment processor, if the app sends invoices. Members who have none yet get one. If that
 * fails, the payment screens try again.
 */
export const useEnsureCustomer = () => useRead(fetchCustomer, [])
