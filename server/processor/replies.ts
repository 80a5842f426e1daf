import type * as App from '#/core/paymentRecords'
import type {Charge, Customer, Invoice, Order, Purchase, Subscription} from '../api/payments/processor.ts'
import {addressOf, receiptOf} from './addresses.ts'
import {
  type Books,
  customerIn,
  type Method,
  type Shop,
  type StoredCharge,
  type StoredCustomer,
  type StoredInvoice,
  type StoredSession,
  type StoredSubscription,
} from './store.ts'

// What others get of the records: related ones whole, and with the addresses of their pages. Thousands are listed only to
// be counted, so what takes long is made when somebody reads it.

const withoutRefusal = ({refusal, ...method}: Method) => method

export function customerReply({methods = {}, defaultMethod = '', ...customer}: StoredCustomer): Customer {
  const {id, userID, name, email, phone} = customer
  const method = methods[defaultMethod]
  const default_payment_method = method ? {...withoutRefusal(method), billing_details: {name}} : null
  return {id, userID, name, email, ...(phone && {phone}), invoice_settings: {default_payment_method}}
}

/** As it stands on what they pay. */
function payerOf({account}: Shop, id: string): App.Customer {
  const customer = account.customers?.[id]
  if (!customer) return {id}
  const {name, email, phone, defaultMethod = null} = customer
  return {id, name, email, ...(phone && {phone}), invoice_settings: {default_payment_method: defaultMethod}}
}

export function invoiceReply(books: Books, shop: Shop, invoice: StoredInvoice): Invoice {
  const {payment_intent: intent, customer, key, description, ...rest} = invoice
  const charge = shop.account.charges?.[intent?.latest_charge ?? '']
  const latest_charge = charge && {
    id: charge.id,
    status: charge.status,
    failure_code: charge.failure_code ?? null,
    failure_message: charge.failure_message ?? null,
  }
  const page = () => addressOf(books, {page: 'invoice', accountID: shop.accountID, id: invoice.id})
  return {
    ...rest,
    customer: payerOf(shop, customer),
    payment_intent: intent ? {...intent, latest_charge: latest_charge ?? null} : null,
    get hosted_invoice_url() {
      return page()
    },
    get invoice_pdf() {
      return `${page()}/pdf`
    },
  }
}

export function chargeReply(books: Books, shop: Shop, {key, ...charge}: StoredCharge): Charge {
  return {
    ...charge,
    customer: payerOf(shop, charge.customer),
    get invoice() {
      const invoice = shop.account.invoices?.[charge.invoice ?? '']
      return invoice ? invoiceReply(books, shop, invoice) : null
    },
    get receipt_url() {
      return charge.status === 'succeeded' ? receiptOf(books, shop.accountID, charge.id) : null
    },
  }
}

export function subscriptionReply(shop: Shop, subscription: StoredSubscription): Subscription {
  const {items, customer, discounts = [], key, description, ...rest} = subscription
  const data = items.map(({price, productID, quantity}) => {
    const {name = 'Subscription', description = null} = shop.account.products?.[productID] ?? {}
    return {price: {...price, product: {id: productID, name, description}}, quantity}
  })
  return {...rest, discounts, items: {data}, customer: customerReply(customerIn(shop, customer))}
}

export const orderReply = (
  books: Books,
  {accountID}: Shop,
  {charge, isUnseen, ...order}: NonNullable<StoredSession['order']>,
): Order => ({...order, ...(charge && {receipt_url: receiptOf(books, accountID, charge)})})

export const purchaseReply = (books: Books, shop: Shop, {order, ...session}: StoredSession): Purchase => ({
  ...session,
  ...(order && {order: orderReply(books, shop, order)}),
})
