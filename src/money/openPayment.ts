import type {HistoryEntry} from '#/core/paymentRecords'
import type {Navigation} from '#/core/routes'
import {isManuallyPaidInvoice} from './purchases'

/** Opens the screen for an entry of a payment history: the paid invoice or, without one, the payment. */
export function openPayment(entry: HistoryEntry, navigation: Navigation, onInvoiceUpdated?: () => void) {
  // A manual payment, by cash or check, is listed as the invoice that was paid.
  const invoice = isManuallyPaidInvoice(entry) ? entry : entry.invoice
  if (invoice && typeof invoice === 'object') {
    navigation.push('commerceInvoiceDetails', {invoice, onInvoiceUpdated})
  } else if (!isManuallyPaidInvoice(entry)) navigation.push('commerceChargeDetails', {charge: entry})
}
