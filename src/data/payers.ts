import type {FieldsOf} from '#/core/endpoints'
import {apiAsk, apiRead} from './cloud'
import {getUserID} from './signIn'

/** `success` is false, and there is no id, when the member has none. */
export const stripeConnectedAccountFetchCustomer = ({
  userID = getUserID(),
  createCustomerIfDoesntExist = false,
  expandDefaultPaymentMethod = false,
} = {}) =>
  apiAsk('stripe-connected-account-fetch-customer', {
    userID,
    createCustomerIfDoesntExist,
    expandDefaultPaymentMethod,
  })

export const stripeConnectedAccountFetchCustomersDefaultPaymentMethods = () =>
  apiRead('stripe-connected-account-fetch-customers-default-payment-methods')

/** The processor's page on which a payer manages their own data: for the signed-in member unless told otherwise. */
export const stripeConnectedAccountCreateCustomerPortalSession = (
  session: FieldsOf<'stripe-connected-account-create-customer-portal-session'> = {},
) =>
  apiRead('stripe-connected-account-create-customer-portal-session', {
    stripeCustomerID: null,
    flowType: null,
    ...session,
  })
