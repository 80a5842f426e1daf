import dayjs from 'dayjs'
import type {Charge, Invoice, Subscription} from '#/core/paymentRecords'
import {capitalize} from '#/core/text'
import {palette} from '#/ui/palette'
import {dayOf, shortDayOf} from './dates'
import {asRecord, customerOf} from './purchases'

/** Whether the processor still tries to charge an invoice, or has given up, and what the bank said. */
export function chargingOf(invoice: Invoice) {
  const {collection_method, status, paid, next_payment_attempt} = invoice
  const intent = asRecord(invoice.payment_intent)
  const charge = asRecord(intent?.latest_charge)
  const isRefused =
    Boolean(intent?.last_payment_error) ||
    ['requires_payment_method', 'canceled'].includes(intent?.status ?? '') ||
    charge?.status === 'failed' ||
    Boolean(charge?.failure_code)
  const isOwed = collection_method === 'charge_automatically' && status === 'open' && paid === false
  return {
    isRetrying: isOwed && Boolean(next_payment_attempt),
    hasFailed: status === 'uncollectible' || (isOwed && !next_payment_attempt && isRefused),
    failureMessage: intent?.last_payment_error?.message || charge?.failure_message || undefined,
  }
}

const {green, orange, gray} = palette
const [blue, red] = ['#6EC5FF', '#FC8181'] as const

/** From the very instant at which it is due. */
export const isOverdue = ({due_date}: Pick<Invoice, 'due_date'>, now = Date.now()) =>
  Boolean(due_date && due_date * 1000 < now)

/** For its payer, a bill is late from the next day on. */
export const isDayOverdue = ({due_date}: Pick<Invoice, 'due_date'>, now = Date.now()) =>
  Boolean(due_date && dayjs.unix(due_date).isBefore(now, 'day'))

/** How an invoice stands, in the word and colour of its row. */
export function invoiceState(invoice: Invoice, now?: number) {
  const {isRetrying, hasFailed} = chargingOf(invoice)
  if (isRetrying) return {word: 'Retrying', color: orange}
  if (hasFailed) return {word: 'Failed', color: red}
  if (invoice.paid) return {word: 'Paid', color: green}
  if (asRecord(invoice.payment_intent)?.status === 'processing') return {word: 'Processing', color: blue}
  if (isOverdue(invoice, now)) return {word: 'Overdue', color: orange}
  return {word: invoice.collection_method === 'send_invoice' ? 'Invoice sent' : 'Pending', color: blue}
}

/** How a payment stands, in the word and colour of its row. */
export function chargeState({status = 'succeeded'}: Charge) {
  if (status === 'succeeded') return {word: 'Paid', color: green}
  return {word: capitalize(status), color: status === 'failed' ? red : blue}
}

/** Of subscriptions that go on, even when the last payment failed. */
export const runningStatuses = ['active', 'trialing', 'past_due']

/** No bill follows its present period. An end that lies further ahead only says when that will be. */
export const isInLastPeriod = ({cancel_at, cancel_at_period_end, current_period_end}: Subscription) =>
  Boolean(cancel_at_period_end || (cancel_at && cancel_at <= (current_period_end ?? 0)))

/** "Ends on Jan 5, 2025"; nothing while it goes on. */
export function endText({status, trial_end, cancel_at, cancel_at_period_end, current_period_end}: Subscription) {
  const end = cancel_at_period_end ? current_period_end : cancel_at
  if (!end || status === 'canceled') return ''
  return status === 'trialing' && trial_end && end <= trial_end
    ? 'Canceled before its first bill'
    : `Ends on ${dayOf(end)}`
}

/** It bills on, and whoever pays it was removed from the app: only the office can end it. */
export const isLeftBehind = (subscription: Subscription) =>
  Boolean(customerOf(subscription)?.hasLeft) && subscription.status !== 'canceled' && !subscription.cancel_at_period_end

/** How a subscription stands, in the word and colour of its row. */
export function subscriptionState({status, trial_end, collection_method}: Subscription, now = Date.now()) {
  if (status === 'canceled') return {word: 'Canceled', color: gray}
  if (status === 'past_due') return {word: 'Overdue', color: orange}
  if (status === 'trialing' && trial_end && trial_end * 1000 > now) {
    return {word: `Starts ${shortDayOf(trial_end)}`, color: blue}
  }
  if (status === 'unpaid' || status === 'incomplete_expired') return {word: 'Unpaid', color: red}
  if (status === 'active' && collection_method === 'send_invoice') return {word: 'Invoice sent', color: blue}
  return {word: 'Active', color: green}
}
