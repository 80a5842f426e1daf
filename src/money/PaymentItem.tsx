import type {HistoryEntry, Invoice} from '#/core/paymentRecords'
import type {ChildrenByID} from './ChildChip'
import {RowCard} from './RowCard'
import {invoiceRow, paymentRow} from './rows'

type Props = {childrenByID: ChildrenByID; onPress: () => void} & (
  | {item: Invoice; isCharge?: false}
  /** An entry of a payment history. */
  | {item: HistoryEntry; isCharge: true}
)

/** One open invoice, or one payment that was made. */
export const PaymentItem = ({item, isCharge, ...card}: Props) => (
  <RowCard row={isCharge ? paymentRow(item) : invoiceRow(item)} {...card} />
)
