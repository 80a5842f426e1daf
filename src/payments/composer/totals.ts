import type {ComposerItem} from '#/core/billing'
import type {Coupon} from '#/core/paymentRecords'
import {numberIn} from '#/money/amounts'
import {isOneTime, isRecurring} from './items'

// Dollars. Texts have two decimals, rounded as the server rounds them.

export const amountOf = (item: ComposerItem) =>
  item.type === 'custom' ? (numberIn(item.amount) ?? 0) : item.amount * item.quantity

export const calculateTotal = (items: ComposerItem[]) => items.reduce((sum, item) => sum + amountOf(item), 0).toFixed(2)

function discounted(total: number, coupon?: Coupon | null) {
  if (coupon?.percent_off) return total * (1 - coupon.percent_off / 100)
  return total - (coupon?.amount_off ?? 0) / 100
}

/** One-time and recurring items are billed apart: what is taken off the former never makes the latter cheaper. */
function billed(items: ComposerItem[]) {
  const isTakenOff = Number(calculateTotal(items.filter(isOneTime))) < 0
  return Number(calculateTotal(isTakenOff ? items.filter(isRecurring) : items))
}

/** The amount that each account is billed, before the server's fees. */
export const calculateDiscountedTotal = (items: ComposerItem[], coupon?: Coupon | null) =>
  Math.max(0, discounted(billed(items), coupon)).toFixed(2)

/** What a bill is for and what it comes to, as "Apron (2), Museum, $32.50". */
export function inWords(items: ComposerItem[], coupon?: Coupon | null) {
  const names = items.map(item => {
    if (item.type === 'custom') return item.description
    return item.quantity > 1 ? `${item.name} (${item.quantity})` : item.name
  })
  return [...names, `$${calculateDiscountedTotal(items, coupon)}`].join(', ')
}

type Parts = {oneTime?: Coupon | null; recurring?: Coupon | null}

/**
 * One-time and recurring items are billed apart. A share comes off both; a fixed amount comes off once: where it lasts,
 * if it fits in there. Nothing is given when it fits in neither.
 */
export function couponsFor(items: ComposerItem[], coupon?: Coupon | null): Parts | undefined {
  const parts = {oneTime: items.filter(isOneTime), recurring: items.filter(isRecurring)}
  const isWhole = parts.oneTime.length === 0 || parts.recurring.length === 0
  if (!coupon?.amount_off || coupon.percent_off || isWhole) return {oneTime: coupon, recurring: coupon}
  const amount = coupon.amount_off / 100
  const places = coupon.duration === 'once' ? (['oneTime', 'recurring'] as const) : (['recurring', 'oneTime'] as const)
  const place = places.find(part => Number(calculateTotal(parts[part])) >= amount)
  return place && {[place]: coupon}
}

/** What the one-time and the recurring items come to, each as it is billed. */
export function partsOf(items: ComposerItem[], coupon?: Coupon | null) {
  const coupons = couponsFor(items, coupon)
  const amount = (part: ComposerItem[], given?: Coupon | null) =>
    part.length > 0 ? calculateDiscountedTotal(part, given) : undefined
  return {
    oneTime: amount(items.filter(isOneTime), coupons?.oneTime),
    recurring: amount(items.filter(isRecurring), coupons?.recurring),
  }
}

/** The amount of each bill that these items make: one for those that recur, one for the others. */
export const billedAmounts = (items: ComposerItem[], coupon?: Coupon | null) =>
  Object.values(partsOf(items, coupon)).flatMap(amount => (amount ? Number(amount) : []))
