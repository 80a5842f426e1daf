import type {HistoryEntry} from '#/core/paymentRecords'
import type {Navigation} from '#/core/routes'

/** Opens the page of an entry of a payment history: the invoice that was paid, or else the payment. */
export function openPayment(entry: HistoryEntry, navigation: Navigation, onInvoiceUpdated?: () => void) {
  const invoice = entry.type ? entry : entry.invoice
  if (invoice && typeof invoice === 'object') {
    navigation.push('commerceInvoiceDetails', {invoice, onInvoiceUpdated})
  } else if (!entry.type) navigation.push('commerceChargeDetails', {charge: entry})
}
