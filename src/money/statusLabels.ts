import type {Invoice, Subscription} from '#/core/paymentRecords'
import {palette} from '#/ui/palette'
import {shortDayOf} from './dates'
import {
  type ChargingState,
  chargingState,
  type InvoiceState,
  invoiceState,
  type PaymentState,
  type SubscriptionState,
  subscriptionState,
} from './states'

// The usual labels of invoices, payments and subscriptions. Some screens replace a few of them.

export type StatusLabel = {word: string; color: string}

const {green, orange, gray} = palette
const [blue, red] = ['#6EC5FF', '#FC8181'] as const

export const statusLabels: Record<InvoiceState | ChargingState | PaymentState | SubscriptionState, StatusLabel> = {
  retrying: {word: 'Retrying', color: orange},
  failed: {word: 'Failed', color: red},
  processing: {word: 'Processing', color: blue},
  paidManually: {word: 'Paid manually', color: green},
  paid: {word: 'Paid', color: green},
  overdue: {word: 'Overdue', color: orange},
  sent: {word: 'Invoice sent', color: blue},
  due: {word: 'Pending', color: blue},
  pending: {word: 'Pending', color: blue},
  void: {word: 'Canceled', color: gray},
  canceled: {word: 'Canceled', color: gray},
  upcoming: {word: 'Starts', color: blue},
  unpaid: {word: 'Unpaid', color: red},
  active: {word: 'Active', color: green},
}

/** The label of an invoice. The state of its payment takes precedence: "Failed" is shown instead of "Overdue". */
export const invoiceStatusLabel = (invoice: Invoice, now?: number) =>
  statusLabels[chargingState(invoice) ?? invoiceState(invoice, {now})]

export function subscriptionStatusLabel(subscription: Subscription, now?: number): StatusLabel {
  const state = subscriptionState(subscription, now)
  const {word, color} = statusLabels[state]
  return {word: state === 'upcoming' ? `${word} ${shortDayOf(subscription.trial_end)}` : word, color}
}
