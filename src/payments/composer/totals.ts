import type {ComposerItem} from '#/core/billing'
import type {Coupon} from '#/core/paymentRecords'
import {numberIn} from '#/money/amounts'
import {isOneTime, isRecurring} from './items'

// Dollars. Texts have two decimals, rounded as the server rounds them.

export const amountOf = (item: ComposerItem) =>
  item.type === 'custom' ? (numberIn(item.amount) ?? 0) : item.amount * item.quantity

export const calculateTotal = (items: ComposerItem[]) => items.reduce((sum, item) => sum + amountOf(item), 0).toFixed(2)

/** The amount of one invoice. Nothing is taken off beyond its items. */
function discounted(items: ComposerItem[], coupon?: Coupon | null) {
  const total = Number(calculateTotal(items))
  const left = coupon?.percent_off ? total * (1 - coupon.percent_off / 100) : total - (coupon?.amount_off ?? 0) / 100
  return Math.max(0, left).toFixed(2)
}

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

/** The amounts of the two invoices, one for the one-time and one for the recurring items. */
export function partsOf(items: ComposerItem[], coupon?: Coupon | null) {
  const coupons = couponsFor(items, coupon)
  const amount = (part: ComposerItem[], given?: Coupon | null) =>
    part.length > 0 ? discounted(part, given) : undefined
  return {
    oneTime: amount(items.filter(isOneTime), coupons?.oneTime),
    recurring: amount(items.filter(isRecurring), coupons?.recurring),
  }
}

/** The amount of each invoice that these items make. */
export const billedAmounts = (items: ComposerItem[], coupon?: Coupon | null) =>
  Object.values(partsOf(items, coupon)).flatMap(amount => (amount ? Number(amount) : []))

/** The amount that each account is billed, before the server's fees: the sum of its invoices. */
export const calculateDiscountedTotal = (items: ComposerItem[], coupon?: Coupon | null) =>
  billedAmounts(items, coupon)
    .reduce((sum, amount) => sum + amount, 0)
    .toFixed(2)
