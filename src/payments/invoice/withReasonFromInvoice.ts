import type {Failure} from '#/core/outcomes'
import type {Invoice} from '#/core/paymentRecords'
import {recordIfExpanded} from '#/money/purchases'
import {refusalOf} from '#/money/states'

function lastChargeID({payment_intent}: Invoice) {
  const charge = recordIfExpanded(payment_intent)?.latest_charge
  return typeof charge === 'string' ? charge : charge?.id
}

/**
 * Returns how a payment failed. If the server's response got lost, the invoice may show it: if the invoice has a new
 * charge and contains the reason of a refusal, the payment was refused.
 */
export function withReasonFromInvoice(failure: Failure, previousInvoice?: Invoice, currentInvoice?: Invoice): Failure {
  const message = currentInvoice && refusalOf(currentInvoice)
  const isNew = previousInvoice && currentInvoice && lastChargeID(currentInvoice) !== lastChargeID(previousInvoice)
  return failure.ending === 'unknown' && message && isNew ? {...failure, ending: 'refused', message} : failure
}
