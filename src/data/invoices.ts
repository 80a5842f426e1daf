import type {FieldsOf} from '#/core/endpoints'
import type {InvoiceItem, InvoiceOptions, OrderedProduct} from '#/core/paymentRequests'
import {apiAct, apiRead, type DraftName, succeedIfDoneEarlier} from './cloud'

// Amounts are in cents, times in Unix seconds. `succeedIfDoneEarlier` reports success if an earlier attempt has already
// done what is requested.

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
  draftName: DraftName,
) =>
  succeedIfDoneEarlier(
    apiAct('stripe-connected-account-create-invoice', {userID, invoiceItems, productItems, ...options}, draftName),
  )

const settle = (
  endpoint: `stripe-connected-account-${'pay-invoice' | 'cancel-invoice' | 'mark-invoice-paid'}`,
  invoiceId: string,
  options?: {amount?: number},
) => succeedIfDoneEarlier(apiAct(endpoint, {invoiceId, ...options}, `${endpoint} ${invoiceId}`))

/** Pays an invoice. `amount` is the total that the payer has seen and agreed to, in cents. */
export const stripeConnectedAccountPayInvoice = ({invoiceId, ...options}: {invoiceId: string; amount?: number}) =>
  settle('stripe-connected-account-pay-invoice', invoiceId, options)

export const stripeConnectedAccountCancelInvoice = (invoiceId: string) =>
  settle('stripe-connected-account-cancel-invoice', invoiceId)

/** Records that an invoice was paid by cash or check. `amount` is the total that the admin saw, in cents. */
export const stripeConnectedAccountMarkInvoicePaid = (invoiceId: string, amount?: number) =>
  settle('stripe-connected-account-mark-invoice-paid', invoiceId, {amount})
