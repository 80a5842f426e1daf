import type {InvoiceItem, InvoiceOptions, ProductItem} from '#/core/paymentRequests'
import {apiAct, apiRead, type DraftName, eitherPress} from './cloud'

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
  productItems: ProductItem[],
  options: InvoiceOptions,
  draft: DraftName,
) =>
  eitherPress(
    apiAct('stripe-connected-account-create-invoice', {userID, invoiceItems, productItems, ...options}, draft),
  )

const settle = (
  way: `stripe-connected-account-${'pay-invoice' | 'cancel-invoice' | 'mark-invoice-paid'}`,
  invoiceId: string,
  more?: {amount?: number},
) => eitherPress(apiAct(way, {invoiceId, ...more}, `${way} ${invoiceId}`))

/** `amount`: what the payer has read and agreed to, in cents. */
export const stripeConnectedAccountPayInvoice = ({invoiceId, ...more}: {invoiceId: string; amount?: number}) =>
  settle('stripe-connected-account-pay-invoice', invoiceId, more)

export const stripeConnectedAccountCancelInvoice = (invoiceId: string) =>
  settle('stripe-connected-account-cancel-invoice', invoiceId)

/** Paid outside the processor. */
export const stripeConnectedAccountMarkInvoicePaid = (invoiceId: string) =>
  settle('stripe-connected-account-mark-invoice-paid', invoiceId)
