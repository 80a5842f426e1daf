import type {HistoryEntry} from '#/core/paymentRecords'
import type {Navigation} from '#/core/routes'

/** Opens the screen for an entry of a payment history: the paid invoice or, without one, the payment. */
export function openPayment(entry: HistoryEntry, navigation: Navigation, onInvoiceUpdated?: () => void) {
  const invoice = entry.type ? entry : entry.invoice
  if (invoice && typeof invoice === 'object') {
    navigation.push('commerceInvoiceDetails', {invoice, onInvoiceUpdated})
  } else if (!entry.type) navigation.push('commerceChargeDetails', {charge: entry})
}
