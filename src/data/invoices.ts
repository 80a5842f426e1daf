import type {InvoiceItem, InvoiceOptions, ProductItem} from '#/core/paymentRequests'
import {apiActForApp, apiRead} from './cloud'
import type {Once} from './unanswered'

// Amounts are cents, times unix seconds.

type InvoiceFilters = {
  unpaidOnly?: boolean
  paidOnly?: boolean
  stripeCustomerID?: string | null
  subscriptionID?: string | null
  wfChildID?: string | number | null
  limit?: number | null
}

export const stripeConnectedAccountFetchAllInvoices = ({
  unpaidOnly = false,
  paidOnly = false,
  stripeCustomerID = null,
  subscriptionID = null,
  wfChildID = null,
  limit = null,
}: InvoiceFilters = {}) =>
  apiRead('stripe-connected-account-fetch-invoices', {
    unpaidOnly,
    paidOnly,
    stripeCustomerID,
    subscriptionID,
    wfChildID,
    limit,
  })

export const stripeConnectedAccountFetchInvoice = (invoiceID: string) =>
  apiRead('stripe-connected-account-fetch-invoice', {invoiceID})

export const stripeConnectedAccountCreateInvoice = (
  userID: string,
  invoiceItems: InvoiceItem[],
  productItems: ProductItem[] = [],
  options: InvoiceOptions = {},
  once?: Once,
) => apiActForApp('stripe-connected-account-create-invoice', {userID, invoiceItems, productItems, ...options}, once)

export const stripeConnectedAccountPayInvoice = ({invoiceId}: {invoiceId: string}, once?: string) =>
  apiActForApp('stripe-connected-account-pay-invoice', {invoiceId}, once)

export const stripeConnectedAccountCancelInvoice = (invoiceId: string, once?: string) =>
  apiActForApp('stripe-connected-account-cancel-invoice', {invoiceId}, once)

/** Paid outside the processor. */
export const stripeConnectedAccountMarkInvoicePaid = (invoiceId: string, once?: string) =>
  apiActForApp('stripe-connected-account-mark-invoice-paid', {invoiceId}, once)

/** Sum of what is still due. */
export const stripeConnectedAccountFetchInvoiceAnalytics = () =>
  apiRead('stripe-connected-account-fetch-invoice-analytics')

// Payments made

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
