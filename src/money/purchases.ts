import {getOrderedInvoiceItems} from '#/core/invoiceLines'
import type {Customer, HistoryEntry, Invoice, Price, Subscription} from '#/core/paymentRecords'

// Reads the payment processor's records: what was bought, for how much, when, by whom and for which child.

/** A related record, if the server has included ("expanded") it. Null if it has sent only the id. */
export const recordIfExpanded = <Kind extends object>(related?: Kind | string | null) =>
  typeof related === 'object' ? related : null

/** The first line of an invoice, which says what it is for. Fees and discounts are sorted last. */
export const firstLineOf = (invoice?: Invoice | null) =>
  getOrderedInvoiceItems(invoice?.lines?.data)[0]?.description || undefined

/** Whether an entry of the payment history is an invoice that was paid by cash or check. The others are charges. */
export const isManuallyPaidInvoice = (entry: HistoryEntry): entry is Extract<HistoryEntry, Invoice> =>
  entry.type === 'paid_out_of_band_invoice'

/** What a payment was for, if that is known. */
export const purchaseOf = (entry: HistoryEntry) =>
  isManuallyPaidInvoice(entry)
    ? firstLineOf(entry)
    : firstLineOf(recordIfExpanded(entry.invoice)) || entry.description || undefined

/** When the money was received. An invoice that was paid by check may be much older. */
export const paidAt = (entry: HistoryEntry) =>
  (isManuallyPaidInvoice(entry) && entry.status_transitions?.paid_at) || entry.created

/** In cents. */
export const paymentAmount = (entry: HistoryEntry) => (isManuallyPaidInvoice(entry) ? entry.total : entry.amount)

/** The child that an entry is for, as its id at the connected school. */
export const childIDOf = (entry: HistoryEntry | Invoice | Subscription) =>
  entry.metadata?.wfChildID || ('invoice' in entry ? recordIfExpanded(entry.invoice)?.metadata?.wfChildID : undefined)

// Subscriptions

type Items = Pick<Subscription, 'items'>

/** "Lunch (2)", "Bus" */
export const productNamesOf = ({items}: Items) =>
  (items?.data ?? []).flatMap(({price, quantity}) => {
    const name = price?.product?.name
    return name ? [Number(quantity) > 1 ? `${name} (${quantity})` : name] : []
  })

/** "Lunch (2), Bus" */
export const productText = (subscription: Items) => productNamesOf(subscription).join(', ') || 'Subscription'

/** The price of one billing period, in cents. */
export const priceOf = ({items}: Items) =>
  (items?.data ?? []).reduce((sum, {price, quantity}) => sum + (price?.unit_amount ?? 0) * (quantity || 1), 0)

/** How often a subscription bills. All its products have the same interval. */
export const billingIntervalOf = ({items}: Items): Recurring =>
  items?.data?.[0]?.price?.recurring ?? {interval: 'month'}

type Recurring = NonNullable<Price['recurring']>

/** "month", "3 months" */
export const periodText = ({interval, interval_count: count = 1}: Recurring) =>
  count > 1 ? `${count} ${interval}s` : interval

/** "monthly", "every 3 months" */
export function frequencyText(recurring: Recurring) {
  const {interval, interval_count: count = 1} = recurring
  if (count > 1) return `every ${periodText(recurring)}`
  return interval === 'day' ? 'daily' : `${interval}ly`
}

export const customerOf = ({customer}: {customer?: Customer | string | null}) => recordIfExpanded(customer)

/**
 * Name of the customer who is billed for a child, if it isn't the child's current payer. `payerID` is that payer's
 * customer id.
 */
export function otherPayerName(record: Invoice | Subscription, payerID?: string) {
  const customer = customerOf(record)
  return customer && customer.id !== payerID ? customer.name || 'another member' : undefined
}
