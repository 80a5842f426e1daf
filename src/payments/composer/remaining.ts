import type {Coupon} from '#/core/paymentRecords'
import type {KeyedRequest} from '#/data/billingRuns'
import {isOneTime} from './items'
import type {Draft} from './useComposer'

/** How far the billing of an account had got when it failed. */
export type Progress = {
  /** This was made before the rest failed. */
  subscription?: KeyedRequest
  /** Nobody knows whether these were carried out. */
  unanswered?: KeyedRequest[]
}

const isUsedUp = (coupon: Coupon | null, {options}: KeyedRequest) =>
  !coupon?.percent_off && Boolean(options.discounts?.some(({coupon: id}) => id === coupon?.id))

/** What is still to be billed: no subscription is made twice, and no fixed discount comes off twice. */
export const remainingOf = (draft: Draft, {subscription}: Progress = {}): Draft =>
  subscription
    ? {
        ...draft,
        items: draft.items.filter(isOneTime),
        coupon: isUsedUp(draft.coupon, subscription) ? null : draft.coupon,
      }
    : draft
