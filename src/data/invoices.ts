import {apiPostForApp} from './cloud'
import type {StripeCustomer} from './payers'
import type {Coupon} from './products'

// Amounts are cents, times unix seconds. The processor gives a related record whole or only its id.

export type CollectionMethod = 'charge_automatically' | 'send_invoice'

/** What the app notes on the processor's records. */
export type BillingNotes = {
  /** The partner child that a payment is for, as text. */
  wfChildID?: string
  /** Paid by cash or check. */
  toBePaidOutOfBand?: string
}

export type InvoiceLine = {
  description?: string | null
  /** Negative for a discount. */
  amount: number
  metadata?: {
    /** Missing for what was ordered. */
    type?: 'serviceFee' | 'achDiscount' | 'outOfBandDiscount'
    percent?: string | number
    thresholdDollarValue?: string | number
  }
}

type PaymentAttempt = {
  status?: string
  last_payment_error?: {message?: string} | null
  latest_charge?: {status?: string; failure_code?: string | null; failure_message?: string | null} | string | null
}

export type Invoice = {
  id: string
  number?: string | null
  status?: string
  paid?: boolean
  paid_out_of_band?: boolean
  collection_method?: CollectionMethod
  amount_due: number
  amount_paid: number
  subtotal: number
  total: number
  created: number
  due_date?: number | null
  next_payment_attempt?: number | null
  status_transitions?: {paid_at?: number | null}
  customer?: StripeCustomer | string | null
  customer_name?: string | null
  customer_email?: string | null
  description?: string | null
  metadata?: BillingNotes
  discounts?: {coupon?: Coupon}[]
  lines?: {data?: InvoiceLine[]}
  payment_intent?: PaymentAttempt | string | null
  hosted_invoice_url?: string | null
  invoice_pdf?: string | null
  stripeURL?: string
}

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

export type Charge = {
  type?: undefined
  id: string
  amount: number
  created: number
  status?: string
  description?: string | null
  customer?: StripeCustomer | string | null
  invoice?: Invoice | string | null
  metadata?: BillingNotes & {checkoutSessionID?: string; productName?: string}
  billing_details?: {name?: string | null; email?: string | null}
  payment_method_details?: {
    type?: string
    card?: {brand?: string; last4?: string}
    us_bank_account?: {last4?: string}
  }
  receipt_url?: string | null
  stripeURL?: string
}

/** Invoices paid by cash or check stand among the charges. */
export type HistoryEntry = Charge | (Invoice & {type: 'paid_out_of_band_invoice'})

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
