import {fetchOwnCustomer} from '#/money/ownCustomer'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'

const fetchCustomer = async () =>
  Rex.getConfig()?.commerceBillingEnabled ? fetchOwnCustomer({createCustomerIfDoesntExist: true}) : undefined

/**
 * The member's record at the payment processor, if the app sends invoices. If loading it fails, the payment screens
 * load it themselves.
 */
export const useCustomer = () => useRead(fetchCustomer, [])
