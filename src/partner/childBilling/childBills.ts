import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import type {EntryTexts} from '#/money/EntryRow'
import {childIDOf, otherPayer, paymentAmount} from '#/money/purchases'
import {paymentState} from '#/money/states'

/** Those for this child, whoever paid them. */
export const ofChild = <Kind extends HistoryEntry | Invoice | Subscription>(records: Kind[] = [], childID: number) =>
  records.filter(record => childIDOf(record) === String(childID))

/** What a payment brought, in cents: nothing when it failed. */
export const received = (entry: HistoryEntry) => (paymentState(entry) === 'failed' ? 0 : paymentAmount(entry))

/** Adds whom it is billed to, where that isn't the customer who pays for the child now. */
export function withPayer(texts: EntryTexts, record: Invoice | Subscription, payerID?: string): EntryTexts {
  const other = otherPayer(record, payerID)
  return other ? {...texts, detail: {...texts.detail, text: `${texts.detail?.text}, billed to ${other}`}} : texts
}
