import {secondsNow} from '../seconds.ts'
import {hasRefusedPayment, outcomeOfCharge, saveOutcomes} from './invoices.ts'
import {
  type AccountContext,
  customerIn,
  type Method,
  newID,
  type ProcessorContext,
  type StoredCustomer,
  saveRecord,
  updateAccount,
} from './store.ts'

export function createCustomer(seller: AccountContext, details: Pick<StoredCustomer, 'userID' | 'name' | 'email'>) {
  const customer: StoredCustomer = {...details, id: newID(seller, 'cus'), created: secondsNow(seller)}
  saveRecord(seller, 'customers', customer)
  return customer
}

const expiryYear = new Date().getUTCFullYear() + 3
const card = (brand: string, last4: string) => ({
  type: 'card',
  card: {brand, funding: 'credit', last4, exp_month: 8, exp_year: expiryYear},
})

/** The payment methods that users can choose from. None of them is real. */
const testMethods = {
  card: card('visa', '5012'),
  refusedCard: {...card('mastercard', '0341'), refusal: 'Your card has insufficient funds.'},
  bank: {
    type: 'us_bank_account',
    us_bank_account: {bank_name: 'Practice Bank', account_type: 'checking', last4: '6789', routing_number: '000123456'},
  },
}

export type MethodKind = keyof typeof testMethods

/** A new payment method. It isn't stored yet. */
export const newMethod = (context: ProcessorContext, kind: MethodKind): Method => ({
  id: newID(context, 'pm'),
  ...testMethods[kind],
})

/**
 * Makes a payment method the customer's default, also for their subscriptions, and immediately charges the invoices
 * whose payment was refused.
 */
export function setMethodAndRetryPayments(seller: AccountContext, customerID: string, method: Method) {
  const customer = customerIn(seller, customerID)
  const {invoices = {}, subscriptions = {}} = seller.account
  const refusedInvoices = Object.values(invoices).filter(
    invoice => invoice.customer === customerID && hasRefusedPayment(invoice),
  )
  // A subscription may have a payment method of its own. It is removed, so that the default is used instead:
  // - from all subscriptions, if the customer has chosen a new default
  // - only from those with a refused payment, if the customer has chosen the current default again, to retry payments
  const isNew = customer.defaultMethod !== method.id
  const withOwnMethod = Object.values(subscriptions).filter(
    ({id, customer: payer, method: ownMethod}) =>
      payer === customerID && ownMethod && (isNew || refusedInvoices.some(({subscription}) => subscription === id)),
  )
  updateAccount(seller, {
    [`customers/${customerID}/methods/${method.id}`]: method,
    [`customers/${customerID}/defaultMethod`]: method.id,
    ...Object.fromEntries(withOwnMethod.map(({id}) => [`subscriptions/${id}/method`, null])),
  })
  const outcomes = refusedInvoices.map(invoice => outcomeOfCharge(seller, customer, invoice, method))
  saveOutcomes(seller, outcomes)
}
