import type {VantiloFees} from '#/core/paymentRequests'
import type {CommerceConfig} from '#/data/commerce'
import {shareOf} from '../../money.ts'
import {type Json, type Records, RefusedError, read} from '../../records.ts'
import {isMap, mapIn} from '../body.ts'
import type {Endpoints} from '../contract.ts'
import {mustBeStaff} from '../privileges.ts'
import {paymentAccountIfPaymentsAdmin} from './access.ts'
import type {Line} from './processor.ts'
import {checkedCents} from './requests.ts'

const configOf = (records: Records, appID: string) =>
  read<CommerceConfig>(records, `/apps/${appID}/commerce/config`) ?? {}

// Percentages are stored as fractions: a `percent` of 0.03 is 3 %.

type Fee = NonNullable<CommerceConfig['serviceFee']>
type LineType = NonNullable<Line['metadata']>['type']

/**
 * The fee and discount lines of a new invoice. `amount` is in cents. `isOutOfBand` means that the invoice will be paid
 * by cash or check: then a discount cancels the service fee. Other invoices get the ACH discount, which the processor
 * removes unless they are paid from a bank account.
 */
export function feeAndDiscountLines(records: Records, appID: string, amount: number, isOutOfBand: boolean) {
  const {serviceFee, achDiscount} = configOf(records, appID)
  const line = (description: string, sign: 1 | -1, type: LineType, fee: Fee = {}): Line[] => {
    const {enabled, percent = 0, thresholdDollarValue = 0} = fee
    const part = shareOf(amount, percent)
    // Compares dollars, since `19.99 * 100` is less than 1999.
    if (!enabled || amount / 100 <= thresholdDollarValue || part === 0) return []
    const metadata = {type, percent: String(percent), thresholdDollarValue: String(thresholdDollarValue)}
    return [{description, amount: sign * part, metadata}]
  }
  return [
    ...line('Service Fee', 1, 'serviceFee', serviceFee),
    ...(isOutOfBand
      ? line('Cash/Check Discount', -1, 'outOfBandDiscount', serviceFee)
      : line('ACH Discount', -1, 'achDiscount', achDiscount)),
  ]
}

/**
 * Validates a fee and returns it. A missing fee becomes null, not 0: staff set the overall fee to 0 in order to enter
 * separate fees for cards and bank transfers.
 */
function validFee(value: unknown, isValid = (_: number) => true) {
  if (value == null) return null
  if (typeof value !== 'number' || !(value >= 0 && Number.isFinite(value) && isValid(value))) {
    throw new RefusedError('A fee is a number from 0 up, and a share is less than the whole.')
  }
  return value
}
const validShare = (value: unknown) => validFee(value, part => part < 1)

/**
 * The database update for the app's service fee or ACH discount. Empty if the request doesn't contain it, so that the
 * stored one stays.
 */
function surchargeUpdate(appID: string, name: 'serviceFee' | 'achDiscount', value: unknown): Record<string, Json> {
  if (!isMap(value) || Object.keys(value).length === 0) return {}
  const {enabled, percent, thresholdDollarValue} = value
  const settings = {
    enabled: enabled === true,
    percent: validShare(percent),
    thresholdDollarValue: validFee(thresholdDollarValue),
  }
  return {[`/apps/${appID}/commerce/config/${name}`]: settings}
}

/** Converts a fraction to a percentage, such as 0.029 to 2.9. Rounds to one decimal, as the app does. */
const percentageFrom = (fraction = 0) => Number((fraction * 100).toFixed(1))

/**
 * The seller's costs for a payment, in cents: the processor's fee plus the platform's.
 *
 * The processor takes 2.9 % and 30 cents for cards, and 0.8 % but at most $5 for bank accounts.
 */
function feesOfPayment(amount: number, {overallPercent, card, ach}: VantiloFees = {}) {
  const overall = percentageFrom(overallPercent)
  const fee = (percentage: number, fixedCents = 0) => Math.round((amount * percentage) / 100 + fixedCents)
  if (overall > 0) {
    const processorFee = Math.min((amount * 0.8) / 100, 500)
    return {card: fee(2.9 + overall, 30), ach: fee(overall, processorFee)}
  }
  const bankShare = Math.max(ach?.percentCombinedWithStripe ?? 0, 0.008)
  const max = Math.max(ach?.maxFeeCentsCombinedWithStripe ?? 0, 500)
  return {
    card: fee(2.9 + percentageFrom(card?.percent), 30 + (card?.centsPerTransaction ?? 0)),
    ach: Math.round(Math.min(amount * bankShare, max)),
  }
}

export const fees = {
  'stripe-connected-account-update-transaction-service-fees-and-discounts'(call) {
    const {appID} = paymentAccountIfPaymentsAdmin(call)
    const {serviceFee, achDiscount} = call.body
    call.records.update({
      ...surchargeUpdate(appID, 'serviceFee', serviceFee),
      ...surchargeUpdate(appID, 'achDiscount', achDiscount),
    })
  },

  'stripe-connected-account-calculate-transaction-fees'(call) {
    const {appID} = paymentAccountIfPaymentsAdmin(call)
    return {
      success: true,
      totalFee: feesOfPayment(checkedCents(call.body.amount), configOf(call.records, appID).vantiloFees),
    }
  },

  'update-commerce-vantilo-fees'(call) {
    mustBeStaff(call)
    const {overallPercent, ...others} = mapIn(call, 'vantiloFees')
    const [card, ach] = [others.card, others.ach].map(fees => (isMap(fees) ? fees : {}))
    call.records.update({
      [`/apps/${call.appID}/commerce/config/vantiloFees`]: {
        overallPercent: validShare(overallPercent),
        card: {percent: validShare(card?.percent), centsPerTransaction: validFee(card?.centsPerTransaction)},
        ach: {
          percentCombinedWithStripe: validShare(ach?.percentCombinedWithStripe),
          maxFeeCentsCombinedWithStripe: validFee(ach?.maxFeeCentsCombinedWithStripe),
        },
      },
    })
  },
} satisfies Endpoints
