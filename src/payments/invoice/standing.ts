import type {Failure} from '#/core/outcomes'
import type {Invoice} from '#/core/paymentRecords'
import {asRecord} from '#/money/purchases'
import {chargingOf} from '#/money/states'

/** What changes about a bill while its page is open. */
export type Standing = {
  status?: string | null
  /** What the bank said, as long as the money is missing. */
  refusal?: string
  /** The last try to charge it. */
  chargeID?: string
}

export function standingOf(invoice: Invoice): Standing {
  const charge = asRecord(invoice.payment_intent)?.latest_charge
  return {
    status: invoice.status,
    refusal: invoice.status === 'open' ? chargingOf(invoice).failureMessage : undefined,
    chargeID: typeof charge === 'string' ? charge : charge?.id,
  }
}

/** How a payment failed. Without an answer, a refusal tells that only if it is newer than the try. */
export function failureOf(failure: Failure, before?: Standing, now?: Standing): Failure {
  const isRefused = before && now?.refusal && now.chargeID !== before.chargeID
  return failure.ending === 'unknown' && isRefused ? {...failure, ending: 'refused', message: now.refusal} : failure
}
