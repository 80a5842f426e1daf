import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {normalizeForSearch} from '#/core/text'
import {customerOf, isManuallyPaidInvoice, productNamesOf, purchaseOf} from '#/money/purchases'

type SearchTexts = (string | number | null | undefined)[]

/**
 * Finds the records whose texts contain the query, including its spaces. An empty query, or one of only spaces, finds
 * all.
 */
export function searchRecords<Kind>(records: Kind[], query: string, textsOf: (record: Kind) => SearchTexts) {
  if (!query.trim()) return records
  const normalizedQuery = normalizeForSearch(query)
  return records.filter(record => normalizeForSearch(textsOf(record).join(' ')).includes(normalizedQuery))
}

// The texts by which each kind of record is found. Amounts are in cents.

export const invoiceSearchTexts = ({customer_name, customer_email, amount_due}: Invoice): SearchTexts => [
  customer_name,
  customer_email,
  amount_due,
]

export const paymentSearchTexts = (entry: HistoryEntry): SearchTexts =>
  isManuallyPaidInvoice(entry)
    ? [entry.customer_name, entry.customer_email, purchaseOf(entry) ?? 'Invoice Payment', entry.amount_paid || 0]
    : [entry.billing_details?.name, entry.billing_details?.email, purchaseOf(entry), entry.amount || 0]

export function subscriptionSearchTexts(subscription: Subscription): SearchTexts {
  const customer = customerOf(subscription)
  return [customer?.name, customer?.email, ...productNamesOf(subscription)]
}
