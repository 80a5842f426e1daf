import type {Charge, HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {palette} from '#/ui/palette'
import {shortAmount} from './amounts'
import {dayOf} from './dates'
import {asRecord, childIDOf, customerOf, intervalOf, paidAt, priceOf, productText, purchaseOf} from './purchases'
import {chargeState, endText, invoiceState, isLeftBehind, subscriptionState} from './states'

/** What a row tells of a bill, a payment or a subscription. */
export type Row = {
  name?: string
  email?: string
  /** What somebody should look after. */
  warning?: string
  amount: string
  /** What it is for. */
  purchase?: string
  date: string
  state: {word: string; color: string}
  isDiscounted: boolean
  childID?: string
}

const hasAny = (list?: unknown[] | null) => Boolean(list?.length)

function chargeRow(charge: Charge): Row {
  const {billing_details, amount, created} = charge
  const state = chargeState(charge)
  return {
    name: billing_details?.name || 'Customer',
    email: billing_details?.email || '',
    amount: shortAmount(amount),
    purchase: purchaseOf(charge) ?? 'Payment',
    date: `${state.word === 'Paid' ? 'Paid' : 'Created'} on ${dayOf(created)}`,
    state,
    isDiscounted: hasAny(asRecord(charge.invoice)?.discounts),
    childID: childIDOf(charge),
  }
}

/** An entry of a payment history. */
export function paymentRow(entry: HistoryEntry): Row {
  if (!entry.type) return chargeRow(entry)
  return {
    ...invoiceRow(entry),
    name: entry.customer_name || 'Customer',
    amount: shortAmount(entry.total),
    purchase: hasAny(entry.lines?.data) ? purchaseOf(entry) : 'Invoice Payment',
    date: `Paid on ${dayOf(paidAt(entry))}`,
    state: {word: 'Paid manually', color: palette.green},
  }
}

export function invoiceRow(invoice: Invoice, now?: number): Row {
  const {customer_name, customer_email, amount_due, paid, status_transitions, created, discounts} = invoice
  const paidAt = paid && status_transitions?.paid_at
  return {
    name: customer_name ?? undefined,
    email: customer_email ?? undefined,
    amount: shortAmount(amount_due),
    date: `${paid ? 'Paid' : 'Created'} on ${dayOf(paidAt || created)}`,
    state: invoiceState(invoice, now),
    isDiscounted: hasAny(discounts),
    childID: childIDOf(invoice),
  }
}

export function subscriptionRow(subscription: Subscription, now?: number): Row {
  const {interval, count} = intervalOf(subscription)
  const customer = customerOf(subscription)
  return {
    name: customer?.name || 'Customer',
    email: customer?.email || '',
    warning: isLeftBehind(subscription) ? 'No longer a member' : undefined,
    amount: `${shortAmount(priceOf(subscription))}/${count === 1 ? interval : `${count} ${interval}s`}`,
    purchase: productText(subscription),
    date: [`Started on ${dayOf(subscription.created)}`, endText(subscription)].filter(Boolean).join('\n'),
    state: subscriptionState(subscription, now),
    isDiscounted: hasAny(subscription.discounts),
    childID: childIDOf(subscription),
  }
}
