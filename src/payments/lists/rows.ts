/*
 * Turns charges, invoices and subscriptions into one row shape whose texts are ready to show.
 * `paymentRow` sends a history entry either to `chargeRow` or, for a manually paid invoice,
 * through `invoiceRow` with some fields replaced. Amounts come in as cents and leave as formatted
 * text. `now` is only handed on to the status labels.
 */
import type {Charge, HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {formatCentsShort} from '#/money/amounts'
import {dayOf} from '#/money/dates'
import {
  billingIntervalOf,
  childIDOf,
  customerOf,
  isManuallyPaidInvoice,
  paidAt,
  periodText,
  priceOf,
  productText,
  purchaseOf,
  recordIfExpanded,
} from '#/money/purchases'
import {endText, isBilledAfterLeaving, isPaid, paymentState} from '#/money/states'
import {invoiceStatusLabel, type StatusLabel, statusLabels, subscriptionStatusLabel} from '#/money/statusLabels'

/** Content of a row for an invoice, payment or subscription. */
export type Row = {
  name?: string
  email?: string
  /** Something that an admin should take care of. */
  warning?: string
  /**
   * Formatted, with the billing interval for a subscription, such as "$40/month".
   */
  amount: string
  /** What the payment is for. */
  purchase?: string
  /**
   * Can hold two lines, separated by a line break, if a subscription has an end text.
   */
  date: string
  state: StatusLabel
  isDiscounted: boolean
  childID?: string
}

/**
 * False for a missing, null or empty list.
 */
const hasAny = (list?: unknown[] | null) => Boolean(list?.length)

function chargeRow(charge: Charge): Row {
  const {billing_details, amount, created} = charge
  // Chooses both the label and the word before the date: a failed charge reads "Created on", not
  // "Paid on".
  const state = paymentState(charge)
  return {
    name: billing_details?.name || 'Customer',
    email: billing_details?.email || '',
    amount: formatCentsShort(amount),
    purchase: purchaseOf(charge) ?? 'Payment',
    date: `${state === 'paid' ? 'Paid' : 'Created'} on ${dayOf(created)}`,
    state: statusLabels[state],
    isDiscounted: hasAny(recordIfExpanded(charge.invoice)?.discounts),
    childID: childIDOf(charge),
  }
}

/** The row for an entry of the payment history. */
export function paymentRow(entry: HistoryEntry): Row {
  // Below this line the entry is an invoice, so its own fields can be read.
  if (!isManuallyPaidInvoice(entry)) return chargeRow(entry)
  // The spread has to come first, so that the fields after it win. `invoiceRow` shows
  // `amount_due`, which can be 0 after a manual payment, whereas `total` keeps the full amount.
  return {
    ...invoiceRow(entry),
    name: entry.customer_name || 'Customer',
    amount: formatCentsShort(entry.total),
    purchase: hasAny(entry.lines?.data) ? purchaseOf(entry) : 'Invoice Payment',
    date: `Paid on ${dayOf(paidAt(entry))}`,
    state: statusLabels[paymentState(entry)],
  }
}

export function invoiceRow(invoice: Invoice, now?: number): Row {
  const {customer_name, customer_email, amount_due, status_transitions, created, discounts} = invoice
  const isInvoicePaid = isPaid(invoice)
  // A paid invoice is dated by `paid_at` if it has one, otherwise by `created`. A missing name
  // stays undefined here, unlike in the other rows, which say "Customer".
  return {
    name: customer_name ?? undefined,
    email: customer_email ?? undefined,
    amount: formatCentsShort(amount_due),
    date: `${isInvoicePaid ? 'Paid' : 'Created'} on ${dayOf((isInvoicePaid && status_transitions?.paid_at) || created)}`,
    state: invoiceStatusLabel(invoice, now),
    isDiscounted: hasAny(discounts),
    childID: childIDOf(invoice),
  }
}

export function subscriptionRow(subscription: Subscription, now?: number): Row {
  const customer = customerOf(subscription)
  // `filter(Boolean)` drops an empty end text, so that no blank second line appears.
  return {
    name: customer?.name || 'Customer',
    email: customer?.email || '',
    warning: isBilledAfterLeaving(subscription) ? 'No longer a member' : undefined,
    amount: `${formatCentsShort(priceOf(subscription))}/${periodText(billingIntervalOf(subscription))}`,
    purchase: productText(subscription),
    date: [`Started on ${dayOf(subscription.created)}`, endText(subscription)].filter(Boolean).join('\n'),
    state: subscriptionStatusLabel(subscription, now),
    isDiscounted: hasAny(subscription.discounts),
    childID: childIDOf(subscription),
  }
}
