import type {IdempotencyKey, NewSubscription} from '../api/payments/processor.ts'
import {processEach} from '../backgroundJobs.ts'
import {sumOf} from '../money.ts'
import {RefusedError} from '../records.ts'
import {secondsNow, secondsPerDay} from '../seconds.ts'
import {methodOf} from './amountDue.ts'
import {discounted, redeem} from './coupons.ts'
import {findByIdempotencyKey, hasRefusedPayment, highestInvoiceNumber, issueInvoice} from './invoices.ts'
import {localMonthsLater, nextPeriodStart} from './periods.ts'
import {
  type AccountContext,
  allAccountContexts,
  customerIn,
  type Method,
  newID,
  type ProcessorContext,
  recordIn,
  type StoredAccount,
  type StoredCharge,
  type StoredCustomer,
  type StoredInvoice,
  type StoredSubscription,
  saveRecord,
} from './store.ts'

/** The products of a subscription, as lines of its next invoice. */
export const linesOf = ({products}: StoredAccount, {items}: Pick<StoredSubscription, 'items'>) =>
  items.map(({price, productID, quantity}) => ({
    description: `${products?.[productID]?.name ?? 'Subscription'}${quantity > 1 ? ` (${quantity})` : ''}`,
    amount: (price.unit_amount ?? 0) * quantity,
  }))

/**
 * The coupon for the invoice that is created at this time, and the discounts that the subscription has afterwards. A
 * free invoice (`isCharged` is false) doesn't use up the coupon.
 */
function couponAt(subscription: StoredSubscription, time: number, isCharged: boolean) {
  const {discounts} = subscription
  const [discount] = discounts ?? []
  if (!discount || (discount.ends && discount.ends <= time)) return {}
  const {coupon} = discount
  if (!isCharged) return {coupon, discounts}
  if (coupon.duration === 'once') return {coupon}
  const ends =
    coupon.duration === 'repeating' ? localMonthsLater(subscription, time, coupon.duration_in_months ?? 1) : undefined
  return {coupon, discounts: [{coupon, ends: discount.ends ?? ends}]}
}

type Payer = {customer: StoredCustomer; method?: Method | undefined}
type InvoiceOptions = {previousNumber?: number; chargeMetadata?: StoredCharge['metadata']}
type Result = {subscription: StoredSubscription; invoice?: StoredInvoice}

/** Handles the end of a period. Either the subscription ends, or the next period begins with its invoice. */
function endPeriod(
  seller: AccountContext,
  previous: StoredSubscription,
  payer: Payer,
  options: InvoiceOptions = {},
): Result {
  const {current_period_end: start, cancel_at = Number.POSITIVE_INFINITY} = previous
  const save = (subscription: StoredSubscription) => {
    saveRecord(seller, 'subscriptions', subscription)
    return subscription
  }
  if (previous.cancel_at_period_end || cancel_at <= start) {
    return {subscription: save({...previous, status: 'canceled', canceled_at: previous.canceled_at ?? start})}
  }
  const {id, collection_method, days_until_due, metadata, isPurchase} = previous
  const lines = linesOf(seller.account, previous)
  const isCharged = lines.some(({amount}) => amount > 0)
  const {coupon, discounts} = couponAt(previous, start, isCharged)
  const terms = {collection_method, days_until_due, metadata, isPurchase}
  const invoice = issueInvoice(seller, {
    ...payer,
    ...terms,
    ...options,
    lines,
    coupon,
    subscription: id,
    created: start,
  })
  const subscription = save({
    ...previous,
    status: previous.status === 'past_due' || hasRefusedPayment(invoice) ? 'past_due' : 'active',
    current_period_start: start,
    current_period_end: Math.min(nextPeriodStart(previous, start), cancel_at),
    discounts,
    // A purchase on the checkout page gets its description from the first invoice.
    description: previous.description ?? invoice.description,
  })
  return {subscription, invoice}
}

type CalculatedField =
  'id' | 'created' | 'status' | 'customer' | 'billing_cycle_anchor' | `current_period_${'start' | 'end'}`
type Plan = Omit<StoredSubscription, CalculatedField> & {
  trialDays?: number | undefined
  chargeMetadata?: InvoiceOptions['chargeMetadata']
}

/**
 * Creates a subscription, which begins with a trial period. With 0 trial days, the trial period ends immediately, and
 * the first invoice is created.
 */
export function beginSubscription(
  seller: AccountContext,
  payer: Payer,
  {trialDays = 0, chargeMetadata, ...plan}: Plan,
): Result {
  const now = secondsNow(seller)
  const start = now + trialDays * secondsPerDay
  const subscription: StoredSubscription = {
    ...plan,
    id: newID(seller, 'sub'),
    created: now,
    status: 'trialing',
    customer: payer.customer.id,
    billing_cycle_anchor: start,
    current_period_start: now,
    current_period_end: Math.min(start, plan.cancel_at ?? start),
  }
  if (trialDays === 0) return endPeriod(seller, subscription, payer, {chargeMetadata})
  const trialing = {...subscription, trial_end: start}
  saveRecord(seller, 'subscriptions', trialing)
  return {subscription: trialing}
}

/** Creates a subscription for the API. A repeated call with the same idempotency key returns the existing one. */
export function createSubscription(seller: AccountContext, details: NewSubscription, key?: IdempotencyKey) {
  const {customer: id, items, coupon: couponID, trial_period_days: trialDays, ...plan} = details
  const existing = findByIdempotencyKey(key, seller.account.subscriptions)
  if (existing) return existing
  const {products = {}} = seller.account
  const coupon = redeem(seller, couponID)
  const payer = {customer: customerIn(seller, id), method: methodOf(seller.account, {customer: id})}
  const storedItems = items.map(({price: priceID, quantity}) => {
    const product = Object.values(products).find(({default_price}) => default_price.id === priceID)
    if (!product) throw new RefusedError('This price is gone.')
    return {price: product.default_price, productID: product.id, quantity}
  })
  const terms = {...plan, key, items: storedItems, trialDays, ...(coupon && {discounts: [{coupon}]})}
  return beginSubscription(seller, payer, terms).subscription
}

/** Cancels a subscription at the end of the paid period. */
export function endAtPeriodEnd(seller: AccountContext, id: string) {
  const subscription = recordIn(seller.account.subscriptions, id)
  if (!subscription || subscription.status === 'canceled' || subscription.cancel_at_period_end) return
  const {cancel_at, current_period_end} = subscription
  saveRecord(seller, 'subscriptions', {
    ...subscription,
    cancel_at_period_end: true,
    canceled_at: secondsNow(seller),
    ...(cancel_at && {cancel_at: current_period_end}),
  })
}

/**
 * Creates an invoice for each period that has begun, including those that began while the server was off. Each
 * subscription is renewed in its own transaction. Stops at the time `until` (by `performance.now()`), and the next call
 * continues.
 */
export function renewDueSubscriptions(context: ProcessorContext, until?: number) {
  const isOver = ({status, current_period_end}: StoredSubscription) =>
    status !== 'canceled' && current_period_end <= secondsNow(context)
  // Each account is read only once, since reading all its records takes long.
  for (const seller of allAccountContexts(context)) {
    const due = Object.values(seller.account.subscriptions ?? {}).filter(isOver)
    if (due.length === 0) continue
    let lastNumber = highestInvoiceNumber(seller.account)
    const renew = (subscription: StoredSubscription) => {
      const {id, customer} = subscription
      const method = methodOf(seller.account, {customer, subscription: id})
      const payer = {customer: customerIn(seller, customer), method}
      // If a renewal fails, its transaction is rolled back, and the next renewal uses its invoice numbers.
      let number = lastNumber
      for (let current = subscription; isOver(current); ) {
        const result = endPeriod(seller, current, payer, {previousNumber: number})
        if (result.invoice) number++
        current = result.subscription
      }
      lastNumber = number
    }
    processEach(context.records, due, renew, until)
  }
}

/**
 * Previews the next invoice. The coupon is deducted, but the app's service fee and its discounts for certain payment
 * methods aren't included.
 */
export function nextInvoice(account: StoredAccount, id: string) {
  const subscription = recordIn(account.subscriptions, id)
  if (!subscription) return null
  const {status, cancel_at_period_end, cancel_at, current_period_end: time} = subscription
  if (status === 'canceled' || cancel_at_period_end || (cancel_at && cancel_at <= time)) return null
  const lines = linesOf(account, subscription)
  const sum = sumOf(lines)
  const {collection_method, days_until_due = 0} = subscription
  return {
    amount_due: discounted(sum, couponAt(subscription, time, sum > 0).coupon),
    collection_method,
    period_end: time,
    ...(collection_method === 'send_invoice' && {due_date: time + days_until_due * secondsPerDay}),
    lines: {data: lines},
  }
}
