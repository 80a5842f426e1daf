import {RefusedError} from '../../records.ts'
import {maybeIDIn} from '../body.ts'
import type {Endpoints} from '../contract.ts'
import {billingAccessForMember, paymentAccountIfPaymentsAdmin} from './access.ts'
import {identityTokenOf} from './events.ts'
import {customerOf, ensureCustomer} from './payers.ts'

export const customers = {
  'stripe-connected-account-fetch-customer'(call) {
    const {account, isPaymentsAdmin} = billingAccessForMember(call)
    const uid = maybeIDIn(call, 'userID') ?? call.caller.uid
    if (uid !== call.caller.uid && !isPaymentsAdmin) throw new RefusedError('You can only see your own payments.')
    const {createCustomerIfDoesntExist, expandDefaultPaymentMethod} = call.body
    const customer = createCustomerIfDoesntExist
      ? ensureCustomer(call, account, uid)
      : customerOf(call.records, account, uid)
    if (!customer) throw new RefusedError('This member has no payments here yet.')
    // Only the server needs `userID`: it tells to which member the customer record belongs.
    const {userID, invoice_settings, ...rest} = customer
    const method = invoice_settings.default_payment_method
    const default_payment_method = (expandDefaultPaymentMethod ? method : method?.id) ?? null
    return {...rest, invoice_settings: {default_payment_method}}
  },

  'stripe-connected-account-fetch-customers-default-payment-methods'(call) {
    const methods = paymentAccountIfPaymentsAdmin(call)
      .customers.list()
      .flatMap(({id, invoice_settings: {default_payment_method: method}}) => (method ? [[id, method]] : []))
    return {success: true, customers: Object.fromEntries(methods)}
  },

  'stripe-connected-account-create-customer-portal-session'(call) {
    const {account, canSee} = billingAccessForMember(call)
    const customerID = maybeIDIn(call, 'stripeCustomerID')
    if (customerID && !(canSee(customerID) && account.customers.find(customerID))) {
      throw new RefusedError('You can only see your own payments.')
    }
    const id = customerID ?? ensureCustomer(call, account, call.caller.uid).id
    const isAddingPaymentMethod = call.body.flowType === 'payment_method_update'
    // The link to the page stops working when the caller's credentials change.
    const userSession = identityTokenOf(call, call.caller.uid)
    return {
      success: true,
      customerPortalSessionURL: account.customers.portalPage(id, {isAddingPaymentMethod, userSession}),
    }
  },
} satisfies Endpoints
