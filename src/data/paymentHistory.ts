import {apiRead} from './cloud'

// Amounts are cents.

type HistoryFilters = {
  stripeCustomerID?: string | null
  wfChildID?: string | number | null
  limit?: number | null
  limitMonthsBack?: number | null
}

export const stripeConnectedAccountFetchPaymentHistory = ({
  stripeCustomerID = null,
  wfChildID = null,
  limit = null,
  limitMonthsBack = null,
}: HistoryFilters = {}) =>
  apiRead('stripe-connected-account-fetch-payment-history', {
    stripeCustomerID,
    wfChildID,
    limit,
    limitMonthsBack,
  })

/** Sum of what came in. */
export const stripeConnectedAccountFetchChargesAnalytics = () =>
  apiRead('stripe-connected-account-fetch-charges-analytics')

/** Sum of what is still due. */
export const stripeConnectedAccountFetchInvoiceAnalytics = () =>
  apiRead('stripe-connected-account-fetch-invoice-analytics')
