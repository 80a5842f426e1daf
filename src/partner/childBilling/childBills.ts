import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import type {EntryTexts} from '#/money/EntryRow'
import {childIDOf, otherPayer, paymentAmount, priceOf} from '#/money/purchases'
import {paymentState} from '#/money/states'

/** Those for this child, whoever paid them. */
export const ofChild = <Kind extends HistoryEntry | Invoice | Subscription>(records: Kind[] = [], childID: number) =>
  records.filter(record => childIDOf(record) === String(childID))

const sum = <Item>(items: Item[], centsOf: (item: Item) => number) =>
  items.reduce((total, item) => total + centsOf(item), 0)

// In cents

export const totalDue = (invoices: Invoice[]) => sum(invoices, ({amount_due}) => amount_due)

export const totalOfSubscriptions = (subscriptions: Subscription[]) => sum(subscriptions, priceOf)

/** A payment that failed brought nothing. */
export const totalPaid = (payments: HistoryEntry[]) =>
  sum(payments, entry => (paymentState(entry) === 'failed' ? 0 : paymentAmount(entry)))

/** Adds whom it is billed to, where that isn't the customer who pays for the child now. */
export function withPayer(texts: EntryTexts, record: Invoice | Subscription, payerID?: string): EntryTexts {
  const other = otherPayer(record, payerID)
  return other ? {...texts, detail: {...texts.detail, text: `${texts.detail?.text}, billed to ${other}`}} : texts
}
