import {type Json, RefusedError} from '../../records.ts'
import {idIn, limitTotalSize, mapIn, maybeTextIn, textIn} from '../body.ts'
import type {Endpoints, RequestWith} from '../contract.ts'
import type {SignedInCall} from '../privileges.ts'
import {paymentAccountIfPaymentsAdmin} from './access.ts'
import type {NewCoupon} from './processor.ts'
import {oldestFirst} from './requests.ts'

/** High enough for a time in Unix seconds. */
const maxWholeNumber = 9_999_999_999
const durations = ['once', 'repeating', 'forever'] as const

function positiveNumber(value: Json | undefined, max = 99_999_999) {
  if (typeof value !== 'number' || !(value > 0 && value <= max)) throw new RefusedError('That is no valid discount.')
  return value
}
/** Rounds up, so that a fraction never becomes 0. */
const positiveWholeNumber = (value: Json | undefined) => Math.ceil(positiveNumber(value, maxWholeNumber))

function couponFrom(call: RequestWith<'couponData'>): NewCoupon {
  const data = mapIn(call, 'couponData')
  limitTotalSize(data, 10_000)
  const {type, value, expires, max_redemptions, metadata} = data
  const duration = durations.find(option => option === data.duration)
  if (!duration) throw new RefusedError('A discount counts once, for some months or for ever.')
  // A fixed amount is sent in dollars.
  const reduction =
    type === 'percent'
      ? {percent_off: positiveNumber(value, 100)}
      : {amount_off: Math.round(positiveNumber(value) * 100)}
  if (reduction.amount_off === 0) throw new RefusedError('That is no valid discount.')
  return {
    name: textIn({body: data}, 'name'),
    ...reduction,
    duration,
    ...(duration === 'repeating' && {duration_in_months: positiveWholeNumber(data.duration_in_months)}),
    ...(expires != null && {redeem_by: positiveWholeNumber(expires)}),
    ...(max_redemptions != null && {max_redemptions: positiveWholeNumber(max_redemptions)}),
    times_redeemed: 0,
    metadata: {
      description: metadata == null ? undefined : maybeTextIn({body: mapIn({body: data}, 'metadata')}, 'description'),
    },
  }
}

/**
 * Wraps an endpoint, so that a refusal also has its reason in the field `error`. The app reads that field for
 * discounts, and `message` everywhere else.
 */
const withErrorField =
  <Field extends string>(run: (call: SignedInCall<Field>) => void) =>
  (call: SignedInCall<Field>) => {
    try {
      run(call)
      return {success: true}
    } catch (error) {
      if (!(error instanceof RefusedError)) throw error
      return {success: false, message: error.message, error: error.message}
    }
  }

export const coupons = {
  'stripe-connected-account-create-coupon': withErrorField(call => {
    paymentAccountIfPaymentsAdmin(call).coupons.create(couponFrom(call))
  }),
  'stripe-connected-account-fetch-coupons'(call) {
    const {active} = call.body
    const all = paymentAccountIfPaymentsAdmin(call)
      .coupons.list()
      .sort(oldestFirst)
      .map(coupon => ({percent_off: null, amount_off: null, ...coupon}))
    return {
      success: true,
      coupons: {data: all.filter(({valid}) => typeof active !== 'boolean' || valid === active)},
    }
  },
  /** Invoices and subscriptions that already have the coupon keep it. */
  'stripe-connected-account-delete-coupon': withErrorField(call => {
    const {coupons} = paymentAccountIfPaymentsAdmin(call)
    const id = idIn(call, 'couponId')
    if (!coupons.find(id)) throw new RefusedError('This discount is gone already.')
    coupons.remove(id)
  }),
} satisfies Endpoints
