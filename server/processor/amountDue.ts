import type {Line} from '../api/payments/processor.ts'
import {sumOf} from '../money.ts'
import type {Method, StoredAccount, StoredInvoice} from './store.ts'

/** The payment method of an invoice: its subscription's own, or the customer's default. */
export function methodOf(account: StoredAccount, invoice: Pick<StoredInvoice, 'customer' | 'subscription'>) {
  const {methods = {}, defaultMethod = ''} = account.customers?.[invoice.customer] ?? {}
  return methods[account.subscriptions?.[invoice.subscription ?? '']?.method ?? defaultMethod]
}

const isBankDiscount = ({metadata}: Line) => metadata?.type === 'achDiscount'

/**
 * The invoice with the amounts for this payment method. Invoices are stored with the discount for bank accounts, which
 * is removed here for other payment methods.
 *
 * The amounts are final once the invoice is paid or canceled, or while a bank is paying it.
 */
export function withAmountsForMethod(invoice: StoredInvoice, method?: Pick<Method, 'type'>): StoredInvoice {
  const {status, payment_intent, lines, subtotal, total, amount_due} = invoice
  const isFinal = status !== 'open' || payment_intent?.status === 'processing'
  if (isFinal || method?.type === 'us_bank_account') return invoice
  const discountLines = lines.data.filter(isBankDiscount)
  if (discountLines.length === 0) return invoice
  const discount = sumOf(discountLines)
  const sums = {subtotal: subtotal - discount, total: total - discount, amount_due: amount_due - discount}
  return {...invoice, ...sums, lines: {data: lines.data.filter(line => !isBankDiscount(line))}}
}

/** The invoice with the amounts for its current payment method. Everybody sees these amounts, and they are charged. */
export const withAmountsForCurrentMethod = (account: StoredAccount, invoice: StoredInvoice) =>
  withAmountsForMethod(invoice, methodOf(account, invoice))
