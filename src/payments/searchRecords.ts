import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {normalizeForSearch} from '#/core/text'
import {customerOf, productsOf, purchaseOf} from '#/money/purchases'

type Words = (string | number | null | undefined)[]

/** Finds the records whose texts contain the query, including its spaces. A blank query finds all. */
export function searchRecords<Kind>(records: Kind[], query: string, wordsOf: (record: Kind) => Words) {
  if (!query.trim()) return records
  const wanted = normalizeForSearch(query)
  return records.filter(record => normalizeForSearch(wordsOf(record).join(' ')).includes(wanted))
}

// The texts by which each kind of record is found. Amounts are in cents.

export const invoiceSearchTexts = ({customer_name, customer_email, amount_due}: Invoice): Words => [
  customer_name,
  customer_email,
  amount_due,
]

export const paymentSearchTexts = (entry: HistoryEntry): Words =>
  entry.type
    ? [entry.customer_name, entry.customer_email, purchaseOf(entry) ?? 'Invoice Payment', entry.amount_paid || 0]
    : [entry.billing_details?.name, entry.billing_details?.email, purchaseOf(entry), entry.amount || 0]

export function subscriptionSearchTexts(subscription: Subscription): Words {
  const customer = customerOf(subscription)
  return [customer?.name, customer?.email, ...productsOf(subscription)]
}
