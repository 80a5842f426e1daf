import type {FieldsOf} from '#/core/endpoints'
import {apiRead} from './cloud'

// The amounts in all replies are in cents.

export const stripeConnectedAccountFetchPaymentHistory = (
  filters: FieldsOf<'stripe-connected-account-fetch-payment-history'> = {},
) =>
  apiRead('stripe-connected-account-fetch-payment-history', {
    stripeCustomerID: null,
    wfChildID: null,
    limit: null,
    limitMonthsBack: null,
    ...filters,
  })

export const stripeConnectedAccountFetchChargesAnalytics = () =>
  apiRead('stripe-connected-account-fetch-charges-analytics')

export const stripeConnectedAccountFetchInvoiceAnalytics = () =>
  apiRead('stripe-connected-account-fetch-invoice-analytics')
