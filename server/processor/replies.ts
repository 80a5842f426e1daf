import type {
  Charge,
  Customer as CustomerReply,
  HistoryEntry,
  Invoice,
  PaymentMethod,
  Subscription,
} from '#/core/paymentRecords'
import type {Call} from '../api/contract.ts'
import {addressOf, receiptOf} from './addresses.ts'
import type {Customer, Method, Shop, StoredCharge, StoredInvoice, StoredSubscription} from './store.ts'

// What the app gets of the records: related ones whole, and with the addresses of their pages.

type Asked = Pick<Call, 'records' | 'origin'>

export const methodReply = ({refusal, ...method}: Method): PaymentMethod & {id: string} => method

/** `isWhole`: with the default way to pay itself, not only its id. */
export function customerReply(
  {id, name, email, phone, methods = {}, defaultMethod = ''}: Customer,
  isWhole: boolean,
): CustomerReply {
  const method = methods[defaultMethod]
  const whole = method && {...methodReply(method), billing_details: {name}}
  const default_payment_method = (isWhole ? whole : method?.id) ?? null
  return {id, name, email, ...(phone && {phone}), invoice_settings: {default_payment_method}}
}

const payerOf = ({account}: Shop, customerID: string, isWhole = false) => {
  const customer = account.customers?.[customerID]
  return customer ? customerReply(customer, isWhole) : customerID
}

export function invoiceReply({records, origin}: Asked, shop: Shop, invoice: StoredInvoice): Invoice {
  const {payment_intent: intent, customer, ...rest} = invoice
  const page = origin + addressOf(records, {page: 'invoice', accountID: shop.accountID, id: invoice.id})
  const charge = shop.account.charges?.[intent?.latest_charge ?? '']
  const latest_charge = charge && {
    id: charge.id,
    status: charge.status,
    failure_code: charge.failure_code ?? null,
    failure_message: charge.failure_message ?? null,
  }
  return {
    ...rest,
    customer: payerOf(shop, customer),
    payment_intent: intent ? {...intent, latest_charge: latest_charge ?? null} : null,
    hosted_invoice_url: page,
    invoice_pdf: `${page}/pdf`,
  }
}

export function chargeReply(asked: Asked, shop: Shop, charge: StoredCharge) {
  const invoice = shop.account.invoices?.[charge.invoice ?? '']
  return {
    ...charge,
    customer: payerOf(shop, charge.customer),
    invoice: invoice ? invoiceReply(asked, shop, invoice) : null,
    receipt_url: charge.status === 'succeeded' ? receiptOf(asked, shop.accountID, charge.id) : null,
  } satisfies Charge
}

export const manualPaymentReply = (asked: Asked, shop: Shop, invoice: StoredInvoice) =>
  ({...invoiceReply(asked, shop, invoice), type: 'paid_out_of_band_invoice'}) satisfies HistoryEntry

/** Their customer outlasts the membership, and with it what they subscribed to. */
function hasLeft({records}: Pick<Call, 'records'>, {appID, account}: Shop, customerID: string) {
  const uid = account.customers?.[customerID]?.userID
  return Boolean(uid && !records.get(`/apps/${appID}/users/${uid}/email`))
}

export function subscriptionReply(call: Pick<Call, 'records'>, shop: Shop, subscription: StoredSubscription) {
  const {items, customer, discounts = [], ...rest} = subscription
  const data = items.map(({price, productID, quantity}) => {
    const {name = 'Subscription', description = null} = shop.account.products?.[productID] ?? {}
    return {price: {...price, product: {id: productID, name, description}}, quantity}
  })
  const payer = payerOf(shop, customer, true)
  return {
    ...rest,
    discounts,
    items: {data},
    customer: typeof payer === 'object' && hasLeft(call, shop, customer) ? {...payer, hasLeft: true} : payer,
  } satisfies Subscription
}
