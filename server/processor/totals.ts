import type {Coupon} from '#/core/paymentRecords'
import type {CommerceConfig} from '#/data/commerce'
import {Refusal} from '../api/contract.ts'
import type {Line} from './store.ts'

/** A number of cents that a request brings, which may be 1998.9999999999998 for $19.99. */
export function centsFrom(value: unknown) {
  if (typeof value !== 'number' || !(value >= 0 && value <= 99_999_999)) {
    throw new Refusal('An amount is a number from $0 to $999,999.99.')
  }
  return Math.round(value)
}

/** Rounds as the app does where it shows the same sum. */
const centsOf = (dollars: number) => Math.round(Number(dollars.toFixed(2)) * 100)

/** The sum with its coupon: the rest is rounded, not what comes off. A fixed one never takes more than there is. */
export function discounted(sum: number, coupon?: Coupon) {
  if (coupon?.percent_off) return Math.max(0, centsOf((sum / 100) * (1 - coupon.percent_off / 100)))
  return Math.max(0, sum - (coupon?.amount_off ?? 0))
}

type Fee = NonNullable<CommerceConfig['serviceFee']>
type Payment = {isOutOfBand: boolean; isByBank: boolean}

const share = (amount: number, {enabled, percent = 0, thresholdDollarValue = 0}: Fee = {}) =>
  enabled && amount > thresholdDollarValue * 100 ? centsOf((amount / 100) * percent) : 0

/** What the app adds to a bill or takes off, by how it will be paid. */
export function feeLines(amount: number, {serviceFee, achDiscount}: CommerceConfig, payment: Payment): Line[] {
  const {isOutOfBand, isByBank} = payment
  const line = (
    description: string,
    sum: number,
    type: NonNullable<Line['metadata']>['type'],
    {percent = 0, thresholdDollarValue = 0}: Fee = {},
  ): Line[] => {
    const metadata = {type, percent: String(percent), thresholdDollarValue: String(thresholdDollarValue)}
    return sum === 0 ? [] : [{description, amount: sum, metadata}]
  }
  const fee = share(amount, serviceFee)
  return [
    ...line('Service Fee', fee, 'serviceFee', serviceFee),
    ...(isOutOfBand ? line('Cash/Check Discount', -fee, 'outOfBandDiscount', serviceFee) : []),
    ...(isByBank && !isOutOfBand ? line('ACH Discount', -share(amount, achDiscount), 'achDiscount', achDiscount) : []),
  ]
}
