import type {Coupon} from '#/core/paymentRecords'
import type {CouponRequest} from '#/core/paymentRequests'
import {replaceDecimalComma} from '#/money/amounts'
import {couponValue} from '../coupons'

// Existing discounts

export const discountSearchTexts = (coupon: Coupon) => [coupon.name, couponValue(coupon)]

/** Whether the coupon has expired but is still marked as valid. Invalid coupons are shown as "Inactive" instead. */
export const isExpiredButMarkedValid = ({valid, redeem_by}: Coupon, now = Date.now()) =>
  Boolean(valid && redeem_by && redeem_by < Math.floor(now / 1000))

// New discounts

export type DiscountFields = Required<Pick<CouponRequest, 'name' | 'type'>> & {
  /** Percentage points or dollars, as the admin has entered them. */
  value: string
  duration: 'once' | 'forever'
  description: string
}

export const emptyDiscount: DiscountFields = {name: '', type: 'percent', value: '', duration: 'once', description: ''}

export type FieldErrors = {name?: string; value?: string}

export function errorsOf({name, type, value}: DiscountFields): FieldErrors {
  const number = Number(replaceDecimalComma(value))
  const isTooMuch = type === 'percent' && number > 100
  return {
    ...(!name.trim() && {name: 'Name is required'}),
    ...(!(number > 0) && {value: 'Please enter a valid discount value'}),
    ...(isTooMuch && {value: 'Percentage cannot exceed 100%'}),
  }
}

export const discountRequest = ({description, value, ...fields}: DiscountFields): CouponRequest => ({
  ...fields,
  value: Number(replaceDecimalComma(value)),
  currency: 'usd',
  ...(description && {metadata: {description}}),
})
