import type {ComposerItem} from '#/core/billing'
import type {Coupon} from '#/core/paymentRecords'
import {parseAmount} from '#/money/amounts'
import {isOneTime, isRecurring} from './items'

// Amounts are in dollars. Those that are returned as texts are rounded to two decimals, like on the server.

export const itemTotal = (item: ComposerItem) =>
  item.type === 'custom' ? (parseAmount(item.amount) ?? 0) : item.amount * item.quantity

export const calculateTotal = (items: ComposerItem[]) =>
  items.reduce((sum, item) => sum + itemTotal(item), 0).toFixed(2)

/** The amount of one invoice after its discount. It is never negative. */
function discountedTotal(items: ComposerItem[], coupon?: Coupon | null) {
  const total = Number(calculateTotal(items))
  const discounted = coupon?.percent_off
    ? total * (1 - coupon.percent_off / 100)
    : total - (coupon?.amount_off ?? 0) / 100
  return Math.max(0, discounted).toFixed(2)
}

/** Items and amount of an invoice, like "Apron (2), Museum, $32.50". */
export function itemsText(items: ComposerItem[], coupon?: Coupon | null) {
  const names = items.map(item => {
    if (item.type === 'custom') return item.description
    return item.quantity > 1 ? `${item.name} (${item.quantity})` : item.name
  })
  return [...names, `$${calculateDiscountedTotal(items, coupon)}`].join(', ')
}

type CouponPerInvoice = {oneTime?: Coupon | null; recurring?: Coupon | null}

/**
 * Assigns the coupon to the invoices, since one-time and recurring items are billed separately:
 * - A percentage applies to both.
 * - A fixed amount applies to one of them: to the one-time items if the coupon discounts only one payment, otherwise to
 *   the recurring ones. If the chosen invoice is smaller than the discount, the coupon applies to the other one.
 * - If both invoices are smaller than the fixed amount, the result is undefined.
 */
export function couponsPerInvoice(items: ComposerItem[], coupon?: Coupon | null): CouponPerInvoice | undefined {
  const itemsPerInvoice = {oneTime: items.filter(isOneTime), recurring: items.filter(isRecurring)}
  const isSingleInvoice = itemsPerInvoice.oneTime.length === 0 || itemsPerInvoice.recurring.length === 0
  if (!coupon?.amount_off || coupon.percent_off || isSingleInvoice) return {oneTime: coupon, recurring: coupon}
  const amount = coupon.amount_off / 100
  const preferredInvoices =
    coupon.duration === 'once' ? (['oneTime', 'recurring'] as const) : (['recurring', 'oneTime'] as const)
  const target = preferredInvoices.find(invoice => Number(calculateTotal(itemsPerInvoice[invoice])) >= amount)
  return target && {[target]: coupon}
}

/** The amounts of the two invoices, one for the one-time and one for the recurring items. */
export function amountsPerInvoice(items: ComposerItem[], coupon?: Coupon | null) {
  const coupons = couponsPerInvoice(items, coupon)
  const amount = (invoiceItems: ComposerItem[], applied?: Coupon | null) =>
    invoiceItems.length > 0 ? discountedTotal(invoiceItems, applied) : undefined
  return {
    oneTime: amount(items.filter(isOneTime), coupons?.oneTime),
    recurring: amount(items.filter(isRecurring), coupons?.recurring),
  }
}

/** The amount of each invoice for these items. */
export const billedAmounts = (items: ComposerItem[], coupon?: Coupon | null) =>
  Object.values(amountsPerInvoice(items, coupon)).flatMap(amount => (amount ? Number(amount) : []))

/** The total that each account is billed, without the fees that the server adds. */
export const calculateDiscountedTotal = (items: ComposerItem[], coupon?: Coupon | null) =>
  billedAmounts(items, coupon)
    .reduce((sum, amount) => sum + amount, 0)
    .toFixed(2)
