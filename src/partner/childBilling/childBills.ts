import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import type {EntryTexts} from '#/money/EntryRow'
import {childIDOf, otherPayerName, paymentAmount} from '#/money/purchases'
import {paymentState} from '#/money/states'

/** The invoices, subscriptions or payments for this child, regardless of who paid. */
export const recordsOfChild = <Kind extends HistoryEntry | Invoice | Subscription>(
  records: Kind[] = [],
  childID: number,
) => records.filter(record => childIDOf(record) === String(childID))

/** The amount of a payment in cents, or 0 if it has failed. Pending payments count, too. */
export const amountUnlessFailed = (entry: HistoryEntry) => (paymentState(entry) === 'failed' ? 0 : paymentAmount(entry))

/** Adds the billed customer's name, unless that customer is the child's current payer. */
export function withOtherPayer(texts: EntryTexts, record: Invoice | Subscription, payerID?: string): EntryTexts {
  const other = otherPayerName(record, payerID)
  return other ? {...texts, detail: {...texts.detail, text: `${texts.detail?.text}, billed to ${other}`}} : texts
}
