import type {AccountToBill, BillRequest, ComposerItem, InvoiceDraft, ProductItem} from '#/core/billing'
import type {Coupon} from '#/core/paymentRecords'
import {isOneTime, isRecurring} from './items'
import {cancellationTime, daysUntil} from './schedule'
import {couponsPerInvoice, itemsText, itemTotal} from './totals'

const requestedProduct = ({type, priceId, quantity}: ProductItem) => ({type, priceId, quantity})

/** An item as the server expects it. Custom amounts are in cents, and the server rounds them. */
const requestedItem = (item: ComposerItem) =>
  item.type === 'product'
    ? requestedProduct(item)
    : {type: item.type, amount: itemTotal(item) * 100, description: item.description}

/**
 * The options for the start of a subscription:
 * - the day of the month on which it bills, unless it is weekly. This is sent even if the subscription starts today,
 *   since the server's date in UTC may be a different one
 * - if it starts on a later day, the number of days until then, as a trial period
 * - if it is weekly and starts later, also the start itself, as metadata
 */
function startOptions(start: Date, interval: string, now: Date) {
  const days = start > now ? daysUntil(start, now) : 0
  return {
    ...(interval !== 'week' && {billing_cycle_anchor_day: start.getDate()}),
    ...(days > 0 && {trial_period_days: days}),
    ...(interval === 'week' && start > now && {metadata: {desired_start_date: start.toISOString()}}),
  }
}

/**
 * The requests for one account, in this order: a subscription with the recurring items, an invoice with the one-time
 * items.
 */
export function requestsFor(draft: InvoiceDraft, {type, child}: AccountToBill, now = new Date()): BillRequest[] {
  const {items, coupon, collectionMethod, daysUntilDue, toBePaidOutOfBand, start, end} = draft
  const recurring = items.filter(isRecurring)
  const oneTime = items.filter(isOneTime)
  const interval = recurring[0]?.subscriptionInterval
  const coupons = couponsPerInvoice(items, coupon)
  const discounts = (applied?: Coupon | null) => (applied ? [{coupon: applied.id}] : [])
  const isSent = collectionMethod === 'send_invoice'
  // `toBePaidOutOfBand` means that the payer will pay by cash or check.
  const terms = {
    collection_method: collectionMethod,
    ...(isSent && {days_until_due: daysUntilDue}),
    ...(type === 'child' && {wfChildID: child.id}),
    ...(isSent && toBePaidOutOfBand && {toBePaidOutOfBand}),
  }
  const requests: BillRequest[] = []
  if (interval) {
    const options = {
      ...terms,
      ...(coupons?.recurring && {discounts: discounts(coupons.recurring)}),
      ...startOptions(start ?? now, interval, now),
      ...(end && {cancel_at: cancellationTime({start, end}, interval, now)}),
    }
    const about = itemsText(recurring, coupons?.recurring)
    requests.push({kind: 'subscription', about, items: recurring.map(requestedProduct), options})
  }
  if (oneTime.length > 0) {
    requests.push({
      kind: 'invoice',
      about: itemsText(oneTime, coupons?.oneTime),
      items: oneTime.map(requestedItem),
      options: {...terms, discounts: discounts(coupons?.oneTime)},
    })
  }
  return requests
}
