import type {Line} from '../api/payments/processor.ts'
import {sumOf} from '../money.ts'
import type {Method, StoredAccount, StoredInvoice} from './store.ts'

/** What a bill is paid with: its subscription may have a way of its own. */
export function methodOf(account: StoredAccount, bill: Pick<StoredInvoice, 'customer' | 'subscription'>) {
  const {methods = {}, defaultMethod = ''} = account.customers?.[bill.customer] ?? {}
  return methods[account.subscriptions?.[bill.subscription ?? '']?.method ?? defaultMethod]
}

const isForBanks = ({metadata}: Line) => metadata?.type === 'achDiscount'

/**
 * What a bill comes to when it is paid like this. The discount for paying by bank is given when the bill is made, and
 * counts only if a bank account pays in the end.
 */
export function dueBy(invoice: StoredInvoice, method?: Method): StoredInvoice {
  const {status, payment_intent, lines, subtotal, total, amount_due} = invoice
  const isSettled = status !== 'open' || payment_intent?.status === 'processing'
  if (isSettled || method?.type === 'us_bank_account') return invoice
  const lost = lines.data.filter(isForBanks)
  if (lost.length === 0) return invoice
  const gone = sumOf(lost)
  const sums = {subtotal: subtotal - gone, total: total - gone, amount_due: amount_due - gone}
  return {...invoice, ...sums, lines: {data: lines.data.filter(line => !isForBanks(line))}}
}

/** A bill as it would be paid now: so it is shown to everybody, and so it is charged. */
export const dueNow = (account: StoredAccount, invoice: StoredInvoice) => dueBy(invoice, methodOf(account, invoice))
