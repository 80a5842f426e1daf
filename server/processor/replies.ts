import type {Customer as Payer} from '#/core/paymentRecords'
import type {Charge, Customer, Invoice, Order, Purchase, Subscription} from '../api/payments/processor.ts'
import {withAmountsForCurrentMethod} from './amountDue.ts'
import {pageURL, receiptURL} from './pageURLs.ts'
import {
  type AccountContext,
  customerIn,
  type Method,
  type StoredCharge,
  type StoredCustomer,
  type StoredInvoice,
  type StoredOrder,
  type StoredSession,
  type StoredSubscription,
} from './store.ts'

// Converts stored records for the API: adds related records and the URLs of pages, and removes fields that only the
// processor and its pages use, such as the description of an invoice.
//
// In invoices and charges, the URLs are getters, and so is the invoice of a charge. They are expensive to compute, and
// often thousands of records are listed only to be counted.

const withoutRefusal = ({refusal, ...method}: Method) => method

export function customerReply({methods = {}, defaultMethod = '', ...customer}: StoredCustomer): Customer {
  const {id, userID, name, email, phone} = customer
  const method = methods[defaultMethod]
  const default_payment_method = method ? {...withoutRefusal(method), billing_details: {name}} : null
  return {id, userID, name, email, ...(phone && {phone}), invoice_settings: {default_payment_method}}
}

/** The customer of an invoice or charge. The default payment method is only an id here, not a record. */
function payerOf({account}: AccountContext, id: string): Payer {
  const customer = account.customers?.[id]
  if (!customer) return {id}
  const {name, email, phone, defaultMethod = null} = customer
  return {id, name, email, ...(phone && {phone}), invoice_settings: {default_payment_method: defaultMethod}}
}

export function invoiceReply(seller: AccountContext, invoice: StoredInvoice): Invoice {
  const {
    payment_intent: intent,
    customer,
    key,
    description,
    ...rest
  } = withAmountsForCurrentMethod(seller.account, invoice)
  const charge = seller.account.charges?.[intent?.latest_charge ?? '']
  const latest_charge = charge && {
    id: charge.id,
    status: charge.status,
    failure_code: charge.failure_code ?? null,
    failure_message: charge.failure_message ?? null,
  }
  const page = () => pageURL(seller, {page: 'invoice', id: invoice.id})
  return {
    ...rest,
    customer: payerOf(seller, customer),
    payment_intent: intent ? {...intent, latest_charge: latest_charge ?? null} : null,
    get hosted_invoice_url() {
      return page()
    },
    get invoice_pdf() {
      return `${page()}/pdf`
    },
  }
}

export function chargeReply(seller: AccountContext, {key, ...charge}: StoredCharge): Charge {
  return {
    ...charge,
    customer: payerOf(seller, charge.customer),
    get invoice() {
      const invoice = seller.account.invoices?.[charge.invoice ?? '']
      return invoice ? invoiceReply(seller, invoice) : null
    },
    get receipt_url() {
      return charge.status === 'succeeded' ? receiptURL(seller, charge.id) : null
    },
  }
}

export function subscriptionReply(seller: AccountContext, subscription: StoredSubscription): Subscription {
  const {items, customer, discounts = [], key, description, ...rest} = subscription
  const data = items.map(({price, productID, quantity}) => {
    const {name = 'Subscription', description = null} = seller.account.products?.[productID] ?? {}
    return {price: {...price, product: {id: productID, name, description}}, quantity}
  })
  return {...rest, discounts, items: {data}, customer: customerReply(customerIn(seller, customer))}
}

export const orderReply = (seller: AccountContext, {charge, isUnseen, ...order}: StoredOrder): Order => ({
  ...order,
  ...(charge && {receipt_url: receiptURL(seller, charge)}),
})

export const purchaseReply = (seller: AccountContext, {order, ...session}: StoredSession): Purchase => ({
  ...session,
  ...(order && {order: orderReply(seller, order)}),
})
