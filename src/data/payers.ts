import type {FieldsOf} from '#/core/endpoints'
import {apiRead, fetchAnyReply} from './cloud'
import {getUserID} from './signIn'

/**
 * Returns the payment processor's record of a member. If there is none yet, the promise doesn't reject: it resolves to
 * a reply without an id, whose `success` is false.
 */
export const stripeConnectedAccountFetchCustomer = ({
  userID = getUserID(),
  createCustomerIfDoesntExist = false,
  expandDefaultPaymentMethod = false,
} = {}) =>
  fetchAnyReply('stripe-connected-account-fetch-customer', {
    userID,
    createCustomerIfDoesntExist,
    expandDefaultPaymentMethod,
  })

export const stripeConnectedAccountFetchCustomersDefaultPaymentMethods = () =>
  apiRead('stripe-connected-account-fetch-customers-default-payment-methods')

/**
 * Returns the URL of the payment processor's page on which payers manage their own data. By default, this is the page
 * of the signed-in member.
 */
export const stripeConnectedAccountCreateCustomerPortalSession = (
  options: FieldsOf<'stripe-connected-account-create-customer-portal-session'> = {},
) =>
  apiRead('stripe-connected-account-create-customer-portal-session', {
    stripeCustomerID: null,
    flowType: null,
    ...options,
  })
