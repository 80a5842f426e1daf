import type {Failure} from '#/core/outcomes'
import type {Invoice} from '#/core/paymentRecords'
import {asRecord} from '#/money/purchases'
import {refusalOf} from '#/money/states'

function lastChargeID({payment_intent}: Invoice) {
  const charge = asRecord(payment_intent)?.latest_charge
  return typeof charge === 'string' ? charge : charge?.id
}

/**
 * Why a payment failed. Without a response, the invoice may contain the reason: if it has a refused charge that it
 * didn't have before, this is the charge of this payment.
 */
export function failureOf(failure: Failure, previousInvoice?: Invoice, currentInvoice?: Invoice): Failure {
  const message = currentInvoice && refusalOf(currentInvoice)
  const isNew = previousInvoice && currentInvoice && lastChargeID(currentInvoice) !== lastChargeID(previousInvoice)
  return failure.ending === 'unknown' && message && isNew ? {...failure, ending: 'refused', message} : failure
}
