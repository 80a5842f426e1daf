import type {Coupon} from '#/core/paymentRecords'
import {isMap} from '../api/body.ts'
import {type Call, Refusal} from '../api/contract.ts'
import type {Changes} from '../api/inbox.ts'
import {type Account, keeping, recordIn, type Shop, type StoredCoupon, secondsNow} from './store.ts'

/** Whether it can still be given. Bills and subscriptions that have it keep it. */
export const isValid = ({redeem_by, max_redemptions, times_redeemed = 0}: Coupon, now: number) =>
  !(redeem_by && redeem_by <= now) && !(max_redemptions && times_redeemed >= max_redemptions)

/** The coupon that a request gives to a bill or subscription, as [{coupon: id}]. */
export function couponIn(call: Call<'discounts'>, {coupons}: Account): StoredCoupon | undefined {
  const {discounts} = call.body
  if (discounts == null || (Array.isArray(discounts) && discounts.length === 0)) return undefined
  const [given] = Array.isArray(discounts) && discounts.length === 1 ? discounts : []
  const id = isMap(given) ? given.coupon : null
  const coupon = typeof id === 'string' ? recordIn(coupons, id) : undefined
  if (!coupon || !isValid(coupon, secondsNow(call))) throw new Refusal('This discount can’t be used any more.')
  return coupon
}

export const redeeming = ({accountID}: Shop, coupon?: StoredCoupon): Changes =>
  coupon ? keeping(accountID, 'coupons', {...coupon, times_redeemed: (coupon.times_redeemed ?? 0) + 1}) : {}
