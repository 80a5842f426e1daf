import type {ComposerItem, InvoiceDraft} from '#/core/billing'
import type {Coupon, Interval, Price} from '#/core/paymentRecords'
import type {SubscriptionOptions} from '#/core/paymentRequests'
import {isAmount} from '#/money/amounts'
import {remainingDraft} from './billingRun'
import {draftError} from './draftError'
import {customItem, daysUntilDueFrom, isItemAmount, productItem, quantityFrom} from './items'
import {requestsFor} from './requests'
import {startNotBefore} from './schedule'
import {amountsPerInvoice, calculateDiscountedTotal, calculateTotal} from './totals'

const product = (id: string, unit_amount: number, interval?: Interval) => {
  const price: Price = {id: `price of ${id}`, unit_amount, ...(interval && {recurring: {interval}})}
  return productItem({id, name: id, default_price: price})
}
const custom = (amount: string): ComposerItem => ({...customItem, amount, description: 'Trip'})
const now = new Date(2025, 4, 10, 14)
const nora = {type: 'user', userID: 'nora', name: 'Nora'} as const

const draft: InvoiceDraft = {
  items: [],
  coupon: null,
  collectionMethod: 'send_invoice',
  daysUntilDue: 30,
  toBePaidOutOfBand: false,
  start: null,
  end: null,
}

test('totals are rounded as the server rounds them', () => {
  const cases: [amount: string, coupon: Partial<Coupon> | null, total: string][] = [
    ['80', {percent_off: 25}, '60.00'],
    ['19.99', {percent_off: 10}, '17.99'],
    ['20', {amount_off: 500}, '15.00'],
    ['8', {amount_off: 1000}, '0.00'],
    ['1.005', null, '1.00'],
    ['abc', null, '0.00'],
  ]
  for (const [amount, coupon, total] of cases) {
    expect(calculateDiscountedTotal([custom(amount)], coupon && {id: 'c', ...coupon})).toBe(total)
  }
  expect(calculateTotal([{...product('Hoodie', 1250), quantity: 3}, custom('0.5')])).toBe('38.00')
})

test('the one-time and the recurring amount are discounted and rounded before they are added', () => {
  const items = [product('Club', 1250, 'month'), custom('12.50')]
  const coupon = {id: '25% off', percent_off: 25}
  expect(amountsPerInvoice(items, coupon)).toEqual({oneTime: '9.38', recurring: '9.38'})
  expect(calculateDiscountedTotal(items, coupon)).toBe('18.76')
})

test('a monthly and a quarterly price can’t be billed together', () => {
  const price = {id: 'quarterly', recurring: {interval: 'month', interval_count: 3}} as const
  const items = [product('Club', 4000, 'month'), productItem({id: 'Course', default_price: price})]
  expect(draftError({...draft, items})?.title).toBe('Mixed Subscription Intervals Detected')
})

test('a negative amount reduces one-time items, never a subscription', () => {
  const totalAndError = (...items: ComposerItem[]) => [
    calculateDiscountedTotal(items),
    draftError({...draft, items})?.title,
  ]
  const club = product('Club', 12_000, 'month')
  expect(totalAndError(club, custom('-20'))).toEqual(['120.00', 'This Comes Off One-Time Items Only'])
  expect(totalAndError(custom('-20'))).toEqual(['0.00', 'Nothing Left to Pay'])
  expect(totalAndError(club, custom('-20'), custom('50'))).toEqual(['150.00', undefined])
})

test('typed numbers are parsed as people mean them, or refused', () => {
  expect(['12ab', '', '0', '-3', 4].map(quantityFrom)).toEqual([12, 1, 1, 1, 4])
  expect(['', '0', '45', '400'].map(daysUntilDueFrom)).toEqual([1, 1, 45, 365])
  expect(['12', '12.5', '.50', '0', ' 7 '].every(isAmount)).toBe(true)
  expect(['-5', ' -12,50'].every(isItemAmount)).toBe(true)
  expect(['--5', '- 5'].some(isItemAmount)).toBe(false)
  expect(['1,250', '12.505', '.', '-5', '$5', '5 euros'].some(isAmount)).toBe(false)
})

test('an account gets a subscription, then an invoice, with only the chosen options', () => {
  const items = [custom('19.99'), {...product('Club', 4000, 'month'), quantity: 2}, product('Hoodie', 2500)]
  const child = {type: 'child', userID: 'nora', name: 'Ada', child: {id: 501}} as const
  const coupon = {id: '25% off', percent_off: 25}
  expect(requestsFor({...draft, items, coupon, toBePaidOutOfBand: true}, child, now)).toEqual([
    {
      kind: 'subscription',
      about: 'Club (2), $60.00',
      items: [{type: 'product', priceId: 'price of Club', quantity: 2}],
      options: {
        collection_method: 'send_invoice',
        days_until_due: 30,
        toBePaidOutOfBand: true,
        wfChildID: 501,
        discounts: [{coupon: '25% off'}],
        billing_cycle_anchor_day: 10,
      },
    },
    {
      kind: 'invoice',
      about: 'Trip, Hoodie, $33.74',
      items: [
        {type: 'custom', amount: 19.99 * 100, description: 'Trip'},
        {type: 'product', priceId: 'price of Hoodie', quantity: 1},
      ],
      options: {
        collection_method: 'send_invoice',
        days_until_due: 30,
        toBePaidOutOfBand: true,
        wfChildID: 501,
        discounts: [{coupon: '25% off'}],
      },
    },
  ])

  const charged = requestsFor({...draft, items, collectionMethod: 'charge_automatically'}, nora, now)
  expect(charged.map(({options}) => options)).toStrictEqual([
    {collection_method: 'charge_automatically', billing_cycle_anchor_day: 10},
    {collection_method: 'charge_automatically', discounts: []},
  ])
})

test('a fixed discount applies either to the subscription or to the one-time items', () => {
  const discountedKinds = (monthly: number, oneTime: string, duration: Coupon['duration']) =>
    requestsFor(
      {
        ...draft,
        items: [product('Club', monthly, 'month'), custom(oneTime)],
        coupon: {id: 'five', amount_off: 500, duration},
      },
      nora,
      now,
    ).flatMap(({kind, options}) => (options.discounts?.length ? kind : []))
  expect(discountedKinds(4000, '20', 'once')).toEqual(['invoice'])
  expect(discountedKinds(4000, '20', 'forever')).toEqual(['subscription'])
  expect(discountedKinds(4000, '3', 'once')).toEqual(['subscription'])
})

test('after the subscription, only the one-time items remain to be billed, and no fixed discount counts twice', () => {
  const items = [product('Club', 4000, 'month'), custom('20')]
  const remaining = (coupon: Coupon) => {
    const composed = {...draft, items, coupon}
    const [first] = requestsFor(composed, nora, now)
    const subscription = first && {...first, key: 'made'}
    const {items: rest, coupon: remainingCoupon} = remainingDraft(composed, {subscription})
    return [calculateTotal(rest), remainingCoupon?.id]
  }
  expect(remaining({id: '25% off', percent_off: 25})).toEqual(['20.00', '25% off'])
  expect(remaining({id: 'once', amount_off: 500, duration: 'once'})).toEqual(['20.00', 'once'])
  expect(remaining({id: 'monthly', amount_off: 500, duration: 'forever'})).toEqual(['20.00', undefined])
})

test('a subscription starts on the chosen day', () => {
  const day = (date: number, hour = 0) => new Date(2025, 4, date, hour)
  const cases: [interval: Interval, start: Date | null, options: object][] = [
    ['month', day(20), {billing_cycle_anchor_day: 20, trial_period_days: 10}],
    ['month', now, {billing_cycle_anchor_day: 10}],
    ['month', null, {billing_cycle_anchor_day: 10}],
    ['week', day(20), {trial_period_days: 10, metadata: {desired_start_date: day(20).toISOString()}}],
    ['week', now, {}],
    ['week', null, {}],
    ['week', day(10, 18), {metadata: {desired_start_date: day(10, 18).toISOString()}}],
  ]
  for (const [interval, start, options] of cases) {
    const [request] = requestsFor({...draft, items: [product('Club', 4000, interval)], start}, nora, now)
    expect(request?.options).toStrictEqual({collection_method: 'send_invoice', days_until_due: 30, ...options})
  }
})

test('a subscription that is requested again later keeps its start date, unless that has passed', () => {
  const day = (date: number) => new Date(2025, 4, date, 9)
  const requestLater = (start: Date | null, on: Date) => {
    const laterDraft = {...draft, items: [product('Club', 4000, 'month')], start: startNotBefore(on.getTime(), start)}
    const [subscription] = requestsFor(laterDraft, nora, on)
    const {trial_period_days, billing_cycle_anchor_day}: SubscriptionOptions = subscription?.options ?? {}
    return [trial_period_days, billing_cycle_anchor_day]
  }
  expect(requestLater(day(20), day(10))).toEqual([10, 20])
  expect(requestLater(day(20), day(13))).toEqual([7, 20])
  expect(requestLater(day(20), day(20))).toEqual([undefined, 20])
  expect(requestLater(day(12), day(15))).toEqual([undefined, 15])
  expect(requestLater(null, day(13))).toEqual([undefined, 13])
})
