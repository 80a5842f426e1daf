import type {FieldsOf} from '#/core/endpoints'
import type {InvoiceItem, InvoiceOptions, OrderedProduct} from '#/core/paymentRequests'
import {acceptEarlierAttempt, apiAct, apiRead, type DraftName} from './cloud'

// Amounts are in cents, times in unix seconds.

export const stripeConnectedAccountFetchAllInvoices = (
  filters: FieldsOf<'stripe-connected-account-fetch-invoices'> = {},
) =>
  apiRead('stripe-connected-account-fetch-invoices', {
    unpaidOnly: false,
    paidOnly: false,
    stripeCustomerID: null,
    subscriptionID: null,
    wfChildID: null,
    limit: null,
    ...filters,
  })

export const stripeConnectedAccountFetchInvoice = (invoiceID: string) =>
  apiRead('stripe-connected-account-fetch-invoice', {invoiceID})

export const stripeConnectedAccountCreateInvoice = (
  userID: string,
  invoiceItems: InvoiceItem[],
  productItems: OrderedProduct[],
  options: InvoiceOptions,
  draft: DraftName,
) =>
  acceptEarlierAttempt(
    apiAct('stripe-connected-account-create-invoice', {userID, invoiceItems, productItems, ...options}, draft),
  )

const settle = (
  way: `stripe-connected-account-${'pay-invoice' | 'cancel-invoice' | 'mark-invoice-paid'}`,
  invoiceId: string,
  more?: {amount?: number},
) => acceptEarlierAttempt(apiAct(way, {invoiceId, ...more}, `${way} ${invoiceId}`))

/** `amount`: what the payer has seen and agreed to, in cents. */
export const stripeConnectedAccountPayInvoice = ({invoiceId, ...more}: {invoiceId: string; amount?: number}) =>
  settle('stripe-connected-account-pay-invoice', invoiceId, more)

export const stripeConnectedAccountCancelInvoice = (invoiceId: string) =>
  settle('stripe-connected-account-cancel-invoice', invoiceId)

/** `amount`: the total that the admin read, in cents. */
export const stripeConnectedAccountMarkInvoicePaid = (invoiceId: string, amount?: number) =>
  settle('stripe-connected-account-mark-invoice-paid', invoiceId, {amount})
