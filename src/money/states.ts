import dayjs from 'dayjs'
import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {dayOf} from './dates'
import {customerOf, isManuallyPaidInvoice, recordIfExpanded} from './purchases'

// States of invoices, payments and subscriptions. `statusLabels.ts` has their usual labels.

// Invoices

export const isPaid = ({paid, status}: Invoice) => Boolean(paid) || status === 'paid'

export type Viewer = {
  /**
   * Whether the payer reads this. For payers, an invoice is overdue from the day after its due date. For admins, it is
   * overdue as soon as the due time is over.
   */
  isPayer?: boolean
  now?: number
}

export function isOverdue(invoice: Invoice, {isPayer, now = Date.now()}: Viewer = {}) {
  if (!invoice.due_date || isPaid(invoice) || invoice.status === 'void') return false
  return invoice.due_date * 1000 < (isPayer ? dayjs(now).startOf('day').valueOf() : now)
}

/**
 * - "paidManually": paid by cash or check
 * - "sent": the payer has to pay it
 * - "due": it will be charged automatically
 */
export type InvoiceState = 'paidManually' | 'paid' | 'void' | 'overdue' | 'sent' | 'due'

export function invoiceState(invoice: Invoice, viewer?: Viewer): InvoiceState {
  if (invoice.type === 'paid_out_of_band_invoice' || invoice.paid_out_of_band) return 'paidManually'
  if (isPaid(invoice)) return 'paid'
  if (invoice.status === 'void') return 'void'
  if (isOverdue(invoice, viewer)) return 'overdue'
  return invoice.collection_method === 'send_invoice' ? 'sent' : 'due'
}

/**
 * - "retrying": another attempt to charge the invoice is planned
 * - "failed": there won't be another attempt
 * - "processing": the payment has begun, but the bank hasn't completed it yet
 */
export type ChargingState = 'retrying' | 'failed' | 'processing'

/** The state of charging an unpaid invoice. Undefined if the invoice is in none of these states. */
export function chargingState(invoice: Invoice): ChargingState | undefined {
  const {collection_method, status, paid, next_payment_attempt} = invoice
  if (status === 'uncollectible') return 'failed'
  if (status !== 'open') return
  const isAutomatic = collection_method === 'charge_automatically' && paid === false
  if (isAutomatic && next_payment_attempt) return 'retrying'
  if (isAutomatic && isRefused(invoice)) return 'failed'
  return recordIfExpanded(invoice.payment_intent)?.status === 'processing' ? 'processing' : undefined
}

const lastCharge = (invoice: Invoice) => recordIfExpanded(recordIfExpanded(invoice.payment_intent)?.latest_charge)

function isRefused(invoice: Invoice) {
  const intent = recordIfExpanded(invoice.payment_intent)
  const charge = lastCharge(invoice)
  return (
    Boolean(intent?.last_payment_error) ||
    ['requires_payment_method', 'canceled'].includes(intent?.status ?? '') ||
    charge?.status === 'failed' ||
    Boolean(charge?.failure_code)
  )
}

/** Why the last payment attempt was refused. Undefined once the invoice is paid or canceled. */
export function refusalOf(invoice: Invoice) {
  if (isPaid(invoice) || invoice.status === 'void') return
  return (
    recordIfExpanded(invoice.payment_intent)?.last_payment_error?.message ||
    lastCharge(invoice)?.failure_message ||
    undefined
  )
}

// Payments

export type PaymentState = 'paidManually' | 'paid' | 'failed' | 'pending'

export function paymentState(entry: HistoryEntry): PaymentState {
  if (isManuallyPaidInvoice(entry)) return 'paidManually'
  if (entry.status === 'succeeded') return 'paid'
  return entry.status === 'failed' ? 'failed' : 'pending'
}

// Subscriptions

/**
 * - "upcoming": the subscription hasn't begun yet
 * - "sent": its invoices are sent to the payer, and aren't charged automatically
 */
export type SubscriptionState = 'canceled' | 'overdue' | 'upcoming' | 'unpaid' | 'sent' | 'active'

export function subscriptionState(subscription: Subscription, now = Date.now()): SubscriptionState {
  const {status, trial_end, collection_method} = subscription
  if (status === 'canceled' || neverBegins(subscription)) return 'canceled'
  if (status === 'past_due') return 'overdue'
  if (status === 'trialing' && trial_end && trial_end * 1000 > now) return 'upcoming'
  if (status === 'unpaid' || status === 'incomplete_expired') return 'unpaid'
  return status === 'active' && collection_method === 'send_invoice' ? 'sent' : 'active'
}

/** Statuses of subscriptions that continue, even if the last payment failed. */
export const ongoingStatuses = ['active', 'trialing', 'past_due']

/**
 * Whether the subscription ends with its current billing period, so that no further invoice follows. If it ends later,
 * it is renewed until then.
 */
export const isInLastPeriod = ({cancel_at, cancel_at_period_end, current_period_end}: Subscription) =>
  Boolean(cancel_at_period_end || (cancel_at && cancel_at <= (current_period_end ?? 0)))

/** Whether the subscription was canceled before it began. */
export const neverBegins = (subscription: Subscription) =>
  subscription.status === 'trialing' && isInLastPeriod(subscription)

/** "Ends on Jan 5, 2025". Empty if it has no end. */
export function endText(subscription: Subscription) {
  const {status, cancel_at, cancel_at_period_end, current_period_end} = subscription
  const end = cancel_at_period_end ? current_period_end : cancel_at
  if (!end || status === 'canceled') return ''
  return neverBegins(subscription) ? 'Canceled before its first invoice' : `Ends on ${dayOf(end)}`
}

/** Whether the subscription still bills a customer who is no longer a member. Only admins can cancel it. */
export const isBilledAfterLeaving = (subscription: Subscription) =>
  Boolean(customerOf(subscription)?.hasLeft) && subscription.status !== 'canceled' && !isInLastPeriod(subscription)
