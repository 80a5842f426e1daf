import type {CollectionMethod, HistoryEntry, Invoice} from '#/core/paymentRecords'
import {apiPostForApp} from './cloud'

// Amounts are cents, times unix seconds.

/** What an invoice or subscription is made of. */
export type ProductItem = {type: 'product'; priceId: string; quantity: number}
export type InvoiceItem = ProductItem | {type: 'custom'; amount: number; description: string}

export type InvoiceOptions = {
  collection_method?: CollectionMethod
  discounts?: {coupon: string}[]
  days_until_due?: number
  wfChildID?: string | number
  toBePaidOutOfBand?: boolean
}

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
  apiPostForApp<{invoices: Invoice[]}>('stripe-connected-account-fetch-invoices', {
    unpaidOnly,
    paidOnly,
    stripeCustomerID,
    subscriptionID,
    wfChildID,
    limit,
  })

export const stripeConnectedAccountFetchInvoice = (invoiceID: string) =>
  apiPostForApp<{invoice: Invoice}>('stripe-connected-account-fetch-invoice', {invoiceID})

export const stripeConnectedAccountCreateInvoice = (
  userID: string,
  invoiceItems: InvoiceItem[],
  productItems: ProductItem[] = [],
  options: InvoiceOptions = {},
) => apiPostForApp('stripe-connected-account-create-invoice', {userID, invoiceItems, productItems, ...options})

export const stripeConnectedAccountPayInvoice = ({invoiceId}: {invoiceId: string}) =>
  apiPostForApp('stripe-connected-account-pay-invoice', {invoiceId})

export const stripeConnectedAccountCancelInvoice = (invoiceId: string) =>
  apiPostForApp('stripe-connected-account-cancel-invoice', {invoiceId})

/** Paid outside the processor. */
export const stripeConnectedAccountMarkInvoicePaid = (invoiceId: string) =>
  apiPostForApp('stripe-connected-account-mark-invoice-paid', {invoiceId})

/** Sum of what is still due. */
export const stripeConnectedAccountFetchInvoiceAnalytics = () =>
  apiPostForApp<{totalUnpaid: number}>('stripe-connected-account-fetch-invoice-analytics')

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
  apiPostForApp<{allCharges: HistoryEntry[]}>('stripe-connected-account-fetch-payment-history', {
    stripeCustomerID,
    wfChildID,
    limit,
    limitMonthsBack,
  })

/** Sum of what came in. */
export const stripeConnectedAccountFetchChargesAnalytics = () =>
  apiPostForApp<{totalEarnings: number}>('stripe-connected-account-fetch-charges-analytics')
