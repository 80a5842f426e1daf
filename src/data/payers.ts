import type {FieldsOf} from '#/core/endpoints'
import {apiRead, fetchReply} from './cloud'
import {getUserID} from './signIn'

/** Doesn't reject if the member isn't a customer yet: then `success` is false, and there is no id. */
export const stripeConnectedAccountFetchCustomer = ({
  userID = getUserID(),
  createCustomerIfDoesntExist = false,
  expandDefaultPaymentMethod = false,
} = {}) =>
  fetchReply('stripe-connected-account-fetch-customer', {
    userID,
    createCustomerIfDoesntExist,
    expandDefaultPaymentMethod,
  })

export const stripeConnectedAccountFetchCustomersDefaultPaymentMethods = () =>
  apiRead('stripe-connected-account-fetch-customers-default-payment-methods')

/** The payment processor's page on which payers manage their own data. By default for the signed-in member. */
export const stripeConnectedAccountCreateCustomerPortalSession = (
  session: FieldsOf<'stripe-connected-account-create-customer-portal-session'> = {},
) =>
  apiRead('stripe-connected-account-create-customer-portal-session', {
    stripeCustomerID: null,
    flowType: null,
    ...session,
  })
