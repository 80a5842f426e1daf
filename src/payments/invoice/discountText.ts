import type {Coupon} from '#/core/paymentRecords'
import {exactAmount} from '#/money/amounts'

/** "10% off", "$5.00 off" */
export function discountText({percent_off, amount_off}: Partial<Coupon> = {}) {
  if (percent_off) return `${percent_off}% off`
  return amount_off ? `${exactAmount(amount_off)} off` : 'Discount applied'
}
