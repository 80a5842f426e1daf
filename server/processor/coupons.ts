import type {Coupon} from '#/core/paymentRecords'
import {shareOf} from '../money.ts'
import {RefusedError} from '../records.ts'
import {secondsNow} from '../seconds.ts'
import {type AccountContext, recordIn, type StoredCoupon, saveRecord} from './store.ts'

/** Whether a coupon can still be redeemed. Invoices and subscriptions that already have it aren't affected. */
export const isValid = ({redeem_by, max_redemptions, times_redeemed = 0}: Coupon, now: number) =>
  !(redeem_by && redeem_by <= now) && !(max_redemptions && times_redeemed >= max_redemptions)

/** Redeems a coupon for an invoice or subscription. */
export function redeem(seller: AccountContext, id: string | undefined): StoredCoupon | undefined {
  if (id === undefined) return undefined
  const coupon = recordIn(seller.account.coupons, id)
  if (!coupon || !isValid(coupon, secondsNow(seller))) throw new RefusedError('This discount can’t be used any more.')
  saveRecord(seller, 'coupons', {...coupon, times_redeemed: (coupon.times_redeemed ?? 0) + 1})
  return coupon
}

/** The amount after the discount, in cents. It is never negative. The result is rounded, not the discount. */
export function discounted(sum: number, coupon?: Coupon) {
  if (coupon?.percent_off) return Math.max(0, shareOf(sum, 1 - coupon.percent_off / 100))
  return Math.max(0, sum - (coupon?.amount_off ?? 0))
}
