import type {Coupon} from '#/core/paymentRecords'
import {formatCents} from '#/money/amounts'

export const couponName = ({name}: Coupon) => name || 'Unnamed Discount'

/** "10%", "$5.00" */
export function couponValue({percent_off, amount_off}: Partial<Coupon>) {
  if (percent_off) return `${percent_off}%`
  return amount_off ? formatCents(amount_off) : ''
}

/** "10% off", "$5.00 off" */
export function discountText(coupon: Partial<Coupon> = {}) {
  const value = couponValue(coupon)
  return value ? `${value} off` : 'Discount applied'
}
