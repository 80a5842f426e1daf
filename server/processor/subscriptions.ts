import {type Changes, together} from '../api/inbox.ts'
import {read} from '../api/rights.ts'
import {dealWithEach} from '../api/rounds.ts'
import {type InvoiceOrder, isBehind, issued, lastNumber, methodOf, type Outcome, storing} from './invoices.ts'
import {monthsLater, nextPeriod} from './periods.ts'
import {
  type Account,
  accountAt,
  type Books,
  type Customer,
  day,
  keeping,
  type Method,
  newID,
  type Price,
  type Shop,
  type StoredCharge,
  type StoredSubscription,
  secondsNow,
  secondsOf,
  shopAt,
} from './store.ts'
import {discounted} from './totals.ts'

/** What a subscription's next bill lists. */
export const linesOf = ({products}: Account, {items}: Pick<StoredSubscription, 'items'>) =>
  items.map(({price, productID, quantity}) => ({
    description: `${products?.[productID]?.name ?? 'Subscription'}${quantity > 1 ? ` (${quantity})` : ''}`,
    amount: (price.unit_amount ?? 0) * quantity,
  }))

/** The coupon that a bill at that time gets, and what is left of it for later ones. */
function couponAt({discounts}: Pick<StoredSubscription, 'discounts'>, time: number, costs: boolean) {
  const [discount] = discounts ?? []
  if (!discount || (discount.ends && discount.ends <= time)) return {}
  const {coupon} = discount
  if (!costs) return {coupon, discounts}
  if (coupon.duration === 'once') return {coupon}
  const ends = coupon.duration === 'repeating' ? monthsLater(time, coupon.duration_in_months ?? 1) : undefined
  return {coupon, discounts: [{coupon, ends: discount.ends ?? ends}]}
}

type Step = {subscription: StoredSubscription; outcome?: Outcome; news: Changes}

type Payer = {customer: Customer; method?: Method | undefined}

/** What happens when a period is over: the end, or the next one with its bill. `last`: the number of the bill before it. */
function advanced(
  books: Books,
  shop: Shop,
  before: StoredSubscription,
  {customer, method}: Payer,
  last?: number,
): Step {
  const {current_period_end: start, cancel_at = Number.POSITIVE_INFINITY, isPurchase} = before
  if (before.cancel_at_period_end || cancel_at <= start) {
    const canceled_at = before.canceled_at ?? start
    return {subscription: {...before, status: 'canceled', canceled_at}, news: {}}
  }
  const lines = linesOf(shop.account, before)
  const {coupon, discounts} = couponAt(
    before,
    start,
    lines.some(({amount}) => amount > 0),
  )
  const {collection_method, days_until_due, metadata: {wfChildID, toBePaidOutOfBand} = {}} = before
  const order: InvoiceOrder = {
    customer,
    lines,
    coupon,
    collection_method,
    days_until_due,
    method,
    subscription: before.id,
    metadata: {...(wfChildID && {wfChildID}), ...(toBePaidOutOfBand && {toBePaidOutOfBand})},
  }
  const {news, ...outcome} = issued(books, shop, order, {created: start, hasFees: !isPurchase, last})
  const subscription: StoredSubscription = {
    ...before,
    status: before.status === 'past_due' || isBehind(outcome.invoice) ? 'past_due' : 'active',
    current_period_start: start,
    current_period_end: Math.min(nextPeriod(before, start), cancel_at),
    discounts,
  }
  return {subscription, outcome, news}
}

const changesOf = ({accountID}: Shop, {subscription, outcome, news}: Step) =>
  together([keeping(accountID, 'subscriptions', subscription), outcome ? storing(accountID, outcome) : {}, news])

type Start = Pick<
  StoredSubscription,
  | 'items'
  | 'collection_method'
  | 'days_until_due'
  | 'anchor_day'
  | 'cancel_at'
  | 'discounts'
  | 'metadata'
  | 'isPurchase'
> &
  Payer & {trialDays?: number}

/** A new subscription, with its first bill unless that comes later. */
function started(books: Books, shop: Shop, {customer, trialDays = 0, method, ...plan}: Start): Step {
  const now = secondsNow(books)
  const start = now + trialDays * day
  const subscription: StoredSubscription = {
    ...plan,
    id: newID(books.records, 'sub'),
    created: now,
    status: 'trialing',
    customer: customer.id,
    billing_cycle_anchor: start,
    current_period_start: now,
    current_period_end: Math.min(start, plan.cancel_at ?? start),
  }
  if (trialDays > 0) return {subscription: {...subscription, trial_end: start}, news: {}}
  return advanced(books, shop, subscription, {customer, method})
}

export function subscribe(books: Books, shop: Shop, plan: Start, more: Changes = {}) {
  const step = started(books, shop, plan)
  books.records.update(together([changesOf(shop, step), more]))
  return step.subscription
}

type Purchase = {
  customerID: string
  method: Method
  productID: string
  price: Price
  quantity: number
  metadata?: StoredCharge['metadata']
}

/** From the shop: the first period is paid at once, or there is no subscription. The same card pays the later ones. */
export function buySubscription(books: Books, accountID: string, purchase: Purchase) {
  const {customerID, method, metadata, ...item} = purchase
  const shop = shopAt(books.records, accountID)
  const customer = shop?.account.customers?.[customerID]
  if (!shop || !customer) throw new Error(`${accountID} has no customer ${customerID}`)
  const plan: Start = {customer, method, items: [item], collection_method: 'charge_automatically', isPurchase: true}
  const {subscription: made, outcome} = started(books, shop, plan)
  const charge = outcome?.charge && {...outcome.charge, metadata}
  if (charge?.status === 'failed') {
    books.records.update(keeping(accountID, 'charges', {...charge, invoice: undefined}))
    return {charge, subscription: null}
  }
  const subscription = {...made, method: method.id}
  const methods = {...customer.methods, [method.id]: method}
  books.records.update(
    together([
      changesOf(shop, {subscription, outcome: outcome && {...outcome, charge}, news: {}}),
      keeping(accountID, 'customers', {...customer, methods}),
    ]),
  )
  return {charge, subscription}
}

/** What "cancel" does: it goes on for the time that is paid. */
export function endAtPeriodEnd({records, now}: Books, accountID: string, subscriptionID: string) {
  const subscription = accountAt(records, accountID)?.subscriptions?.[subscriptionID]
  if (!subscription || subscription.status === 'canceled' || subscription.cancel_at_period_end) return
  const {cancel_at, current_period_end} = subscription
  const canceled = {
    ...subscription,
    cancel_at_period_end: true,
    canceled_at: secondsOf(now()),
    ...(cancel_at && {cancel_at: current_period_end}),
  }
  records.update(keeping(accountID, 'subscriptions', canceled))
}

/**
 * Bills every period that has begun, also those that passed while the server was off, all of a subscription in one step.
 * `until`: the others wait for the next round.
 */
export function renewDue(books: Books, until?: number) {
  const {records} = books
  const isOver = ({status, current_period_end}: StoredSubscription) =>
    status !== 'canceled' && current_period_end <= secondsNow(books)
  for (const accountID of Object.keys(read<object>(records, '/connectedAccounts') ?? {})) {
    // Read once, as for the bills.
    const shop = shopAt(records, accountID)
    const due = Object.values(shop?.account.subscriptions ?? {}).filter(isOver)
    if (!shop || due.length === 0) continue
    let last = lastNumber(shop.account)
    const renew = (subscription: StoredSubscription) => {
      const {customers = {}} = shop.account
      const customer = customers[subscription.customer]
      if (!customer) throw new Error(`Nobody pays ${subscription.id}`)
      const method = methodOf(shop.account, customer.id, subscription.id)
      let number = last
      for (let next = subscription; isOver(next); ) {
        const step = advanced(books, shop, next, {customer, method}, number)
        records.update(changesOf(shop, step))
        if (step.outcome) number++
        next = step.subscription
      }
      last = number
    }
    dealWithEach(records, due, renew, until)
  }
}

/** What the next bill will be, before the fees and discounts of that day. */
export function upcoming(account: Account, subscription: StoredSubscription) {
  const {status, cancel_at_period_end, cancel_at, current_period_end: time} = subscription
  if (status === 'canceled' || cancel_at_period_end || (cancel_at && cancel_at <= time)) return null
  const lines = linesOf(account, subscription)
  const sum = lines.reduce((total, {amount}) => total + amount, 0)
  const {collection_method, days_until_due = 0} = subscription
  return {
    amount_due: discounted(sum, couponAt(subscription, time, sum > 0).coupon),
    collection_method,
    period_end: time,
    ...(collection_method === 'send_invoice' && {due_date: time + days_until_due * day}),
    lines: {data: lines},
  }
}
