/*
 * Tests the payment endpoints from the outside: people send requests, and buyers open and submit
 * the processor's pages. Each test calls `openClub` for itself and works with the functions it
 * returns. `checkOut` gives the URL of a checkout page, `open` loads that page or, with a second
 * argument, submits its form, and `request` shows what the club's manager or a member then sees.
 * Where a test needs renewals, it moves the clock with `advanceTime` and then calls
 * `runProcessorJobs`.
 */
import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {EndpointName} from '#/core/endpoints'
import type {
  Coupon,
  Invoice,
  OwnOrder,
  Product,
  ShopOrder,
  Subscription,
  SubscriptionDetails,
} from '#/core/paymentRecords'
import {read} from '../../records.ts'
import {member, type Person, uidOf} from '../../seeds/people.ts'
import {openSchool} from '../testSchool.ts'

const appID = 'RiverbendRowing'
/**
 * In milliseconds, as `advanceTime` expects, whereas times in the processor's records are in
 * seconds.
 */
const day = 24 * 3600 * 1000

/** The customer portal is the processor's page on which payers manage their subscriptions. */
type PortalSession = {customerPortalSessionURL: string}

/** Names of the endpoints for payments, without the prefix that they share. */
type ShortEndpointName<Name = EndpointName> = Name extends `stripe-connected-account-${infer Rest}` ? Rest : never

/** The rowing club. Dan manages it, and Nora is a member. */
function openClub() {
  const {context, advanceTime, sendRequest, open, runProcessorJobs} = openSchool()
  // `body` comes last, so a test can name another app by passing its own `databaseAppID`. The type
  // of the reply is only asserted, not checked.
  const request = async <Reply>(person: Person | null, name: ShortEndpointName, body: object = {}) =>
    (await sendRequest(person, `stripe-connected-account-${name}`, {databaseAppID: appID, ...body})) as Reply
  // Visitors have an endpoint of their own, so a null buyer also selects a different name.
  const checkOut = async (buyer: Person | null, purchase: object) => {
    const name = buyer ? 'create-checkout-session' : 'create-checkout-session-unauthenticated'
    return (await request<{checkoutSessionURL: string}>(buyer, name, purchase)).checkoutSessionURL
  }
  return {context, advanceTime, request, open, runProcessorJobs, checkOut}
}

const wren = {name: 'Wren Adeyemi', email: 'wren@example.org'}

for (const [who, buyer] of [
  ['member', 'nora'],
  ['visitor', null],
] as const) {
  test(`a ${who} subscribes, pays the same price again after a month, and cancels`, async () => {
    const {context, advanceTime, request, open, runProcessorJobs, checkOut} = openClub()
    const questions = [{question: 'Which boat?', inputType: 'text', isRequired: true}]
    // The fraction tests the rounding to whole cents: 1998.9999999999998 has to show up as 1999 in
    // the order and in each payment.
    const membership = {
      name: 'Club Place',
      price: 1998.9999999999998,
      subscriptionInterval: 'month',
      customQuestions: questions,
    }
    await request('dan', 'create-product', {product: membership})
    const {data} = await request<{data: Product[]}>('dan', 'fetch-products')
    // The list starts with the oldest product, so the one just created is the last.
    const {id: productID} = data.at(-1) as Product

    const url = await checkOut(buyer, {productID, questionResponses: {'Which boat?': 'The red one'}})
    const orders = () => request<ShopOrder[]>('dan', 'fetch-orders')
    // A refused card must leave no order behind, and the same page must still accept a good card
    // afterwards.
    await open(url, {...wren, card: 'refusedCard'})
    assert.deepEqual(await orders(), [])

    // Buyers pay the price that they saw when they opened the checkout page.
    await request('dan', 'edit-product', {productID, product: {price: 2500}})
    // Submitting the page twice still buys only one subscription.
    await open(url, {...wren, card: 'card'})
    await open(url, {...wren, card: 'card'})
    // Once paid, the page shows a confirmation with a link to the portal. Visitors have no account
    // from which to request a portal session, so this link is their way to cancel.
    const [portalLink = ''] = /http[^"]+\/portal\/[^"]+/.exec(String((await open(url)).body)) ?? []
    const [order, ...more] = await orders()
    assert.deepEqual(more, [])
    assert.deepEqual(
      [order?.price, order?.customerDetails, order?.metadata?.questionResponses],
      [1999, wren, '{"Which boat?":"The red one"}'],
    )

    // No month is longer than 31 days, so exactly one renewal is due, whatever today's date is.
    advanceTime(31 * day)
    runProcessorJobs()
    const {subscriptionID} = order as ShopOrder
    const portalOf = async (member: Person) => {
      // Members have a copy of the order among their own records. It must agree with what the
      // manager sees, since the customer's id for the portal is taken from it.
      const own = read<OwnOrder>(context.records, `/users/${uidOf(member)}/commerce/orders/${order?.id}`)
      assert.deepEqual([own?.appID, own?.totalPrice, own?.subscriptionID], [appID, 1999, subscriptionID])
      const customer = {stripeCustomerID: own?.customerID}
      return (await request<PortalSession>(member, 'create-customer-portal-session', customer)).customerPortalSessionURL
    }
    const payments = async () => {
      const {charges} = await request<SubscriptionDetails>('dan', 'fetch-subscription', {subscriptionID})
      return charges?.map(({amount, status}) => [amount, status])
    }
    // Also expected after the cancellation: 62 days would be enough for further renewals, so an
    // unchanged list proves that payments have stopped.
    const twoPayments = [
      [1999, 'paid'],
      [1999, 'paid'],
    ]
    assert.deepEqual(await payments(), twoPayments)

    await open(buyer ? await portalOf(buyer) : portalLink, {end: subscriptionID ?? ''})
    advanceTime(62 * day)
    runProcessorJobs()
    assert.deepEqual([await payments(), typeof (await orders())[0]?.canceledAt], [twoPayments, 'string'])
  })
}

test('a subscription renews by the date in the buyer’s time zone, not by the date in UTC', async () => {
  const {context, advanceTime, request, open, checkOut} = openClub()
  // Next year's January is still ahead whatever today's date is, so the clock only ever moves
  // forward.
  const year = context.now().getUTCFullYear() + 1
  // For a buyer in Denver, this is still the evening of 30 January.
  advanceTime(Date.UTC(year, 0, 31, 3) - context.now().getTime())
  // `day` is the day of the month where the buyer is. It is 30 here, while the date in UTC is
  // already the 31st.
  await open(await checkOut('nora', {productID: 'prod_boathouse'}), {...wren, card: 'card', day: '30'})
  const {subscriptions} = await request<{subscriptions: Subscription[]}>('dan', 'fetch-subscriptions')
  // Picked by its creation time, in seconds, since the club may have other subscriptions.
  const renewal = subscriptions.find(({created}) => created === Date.UTC(year, 0, 31, 3) / 1000)?.current_period_end
  // In Denver, this is the evening of the last day of February.
  assert.equal(renewal, Date.UTC(year, 2, 1, 3) / 1000)
})

test('buyers who haven’t seen their confirmation get it instead of paying again by mistake', async () => {
  const {request, open, checkOut} = openClub()
  const purchase = {productID: 'prod_boathouse'}
  const first = await checkOut('nora', purchase)
  await open(first, {...wren, card: 'card'})
  // Paying alone doesn't count as having seen the confirmation, so the next checkout leads back to
  // the paid page.
  const second = await checkOut('nora', purchase)
  assert.equal(second, first)
  assert.match(String((await open(second)).body), /You have paid/)
  // The confirmation was opened just before, so this checkout is a new purchase. Together with the
  // first one, that makes two orders.
  await open(await checkOut('nora', purchase), {...wren, card: 'card'})
  assert.equal((await request<ShopOrder[]>('dan', 'fetch-orders')).length, 2)
})

test('a purchase needs answers to the seller’s current questions', async () => {
  const {request, checkOut} = openClub()
  /** Each list contains the sizes of one question. */
  const setSizes = (...lists: string[][]) => {
    const size = {question: 'Size', inputType: 'dropdown', isRequired: true}
    const customQuestions = lists.map(dropdownOptions => ({...size, dropdownOptions}))
    return request('dan', 'edit-product', {productID: 'prod_boathouse', product: {customQuestions}})
  }
  // A refused request still gets a reply, but one without a URL, which counts as false here.
  const canCheckOut = async (questionResponses: object) =>
    Boolean(await checkOut('nora', {productID: 'prod_boathouse', questionResponses}))
  assert.equal(await canCheckOut({}), true)
  await setSizes(['S', 'M'])
  assert.deepEqual([await canCheckOut({}), await canCheckOut({Size: 'M'})], [false, true])
  await setSizes(['S'])
  // 'M' was a valid answer a moment ago. Answers are checked against the options of now, not
  // against earlier ones.
  assert.equal(await canCheckOut({Size: 'M'}), false)
  // If a seller has added the same question twice by mistake, buyers can still answer it.
  await setSizes(['S'], ['M'])
  // Both questions share the key `Size`, so there can be only one answer. 'M' is an option of just
  // the second question, and that has to be enough.
  assert.equal(await canCheckOut({Size: 'M'}), true)
})

test('editing a product that a colleague has deleted is refused', async () => {
  const {request} = openClub()
  const edit = (product: object) => request<{success: boolean}>('dan', 'edit-product', {productID: 'prod_mug', product})
  // The demo data contains the mug as a deleted product. `active: true` restores it.
  const replies = [await edit({name: 'Blue Mug'}), await edit({active: true}), await edit({name: 'Blue Mug'})]
  assert.deepEqual(
    replies.map(({success}) => success),
    [false, true, true],
  )
})

test('a discount reduces an invoice by exactly its amount or percentage', async () => {
  const {request} = openClub()
  // An amount is given in dollars, but invoices count in cents: 8050 - 500 = 7550. For the
  // percentage, 8050 - 805 = 7245.
  for (const [value, type, total] of [
    [5, 'amount', 7550],
    [10, 'percent', 7245],
  ] as const) {
    await request('dan', 'create-coupon', {
      couponData: {name: 'Friends', type, value, duration: 'once', currency: 'usd'},
    })
    // In the second round, the coupon of the first one still exists, so the last entry is taken as
    // the new one.
    const {coupons} = await request<{coupons: {data: Coupon[]}}>('dan', 'fetch-coupons', {active: true})
    await request('dan', 'create-invoice', {
      userID: uidOf('nora'),
      invoiceItems: [{type: 'custom', amount: 8050, description: 'Oars'}],
      collection_method: 'send_invoice',
      discounts: [{coupon: coupons.data.at(-1)?.id}],
    })
    const {invoices} = await request<{invoices: Invoice[]}>('nora', 'fetch-invoices')
    assert.deepEqual([invoices[0]?.subtotal, invoices[0]?.total], [8050, total])
  }
})

test('purchases, products and pages are closed to people without access', async () => {
  const {context, advanceTime, request, open, checkOut} = openClub()
  const {records} = context
  const url = await checkOut('nora', {productID: 'prod_boathouse'})
  // Paths of the processor's pages: /processor/PAGE/ACCOUNT/ID/EXPIRY/…
  const checkoutSessionID = url.split('/')[6]
  // Lucía joined the club a day ago, but she isn't the buyer. Theo manages another app that takes payments. That gives
  // him no access to the club's purchases.
  const [otherApp, otherAccount] = ['MapleHollowSchool', 'acct_other']
  // Theo's app gets an account that can take payments. Otherwise, he might be refused just because
  // his app has none, which would prove nothing about the session.
  records.update({
    [`/apps/${appID}/users/${uidOf('lucia')}`]: member('lucia', 1, {})[uidOf('lucia')] ?? null,
    [`/apps/${otherApp}/commerce/config/stripeConnect/accountID`]: otherAccount,
    [`/connectedAccounts/${otherAccount}`]: {appID: otherApp, charges_enabled: true, payouts_enabled: true},
  })

  const session = (person: Person, databaseAppID = appID) =>
    request<{success: boolean}>(person, 'fetch-checkout-session', {databaseAppID, checkoutSessionID})
  const readers = await Promise.all([session('nora'), session('dan'), session('lucia'), session('theo', otherApp)])
  assert.deepEqual(
    readers.map(({success}) => success),
    [true, true, false, false],
  )

  const adminEndpoints: ShortEndpointName[] = [
    'create-product',
    'edit-product',
    'create-coupon',
    'fetch-coupons',
    'delete-coupon',
    'fetch-orders',
  ]
  for (const name of adminEndpoints) {
    // One body serves all the endpoints. For 'edit-product' it is an edit that succeeds for Dan,
    // so the refusal comes from Nora's lack of rights.
    const {success} = await request<{success: boolean}>('nora', name, {productID: 'prod_mug', product: {active: true}})
    assert.equal(success, false, name)
  }

  const {customerPortalSessionURL: portal} = await request<PortalSession>('nora', 'create-customer-portal-session')
  // Changing the expiry or the id within a link must make it useless, or else people could extend
  // a link or try out other ids.
  const withoutExpiry = portal.replace(portal.split('/')[7] ?? '', '0')
  const another = url.replace(checkoutSessionID ?? '', 'another')
  const statuses = () => Promise.all([url, portal, withoutExpiry, another].map(async page => (await open(page)).status))
  assert.deepEqual(await statuses(), [200, 200, 404, 404])
  // Checkout pages expire after a day, since their price is fixed.
  advanceTime(day)
  // The portal link has expired by now as well.
  assert.deepEqual(await statuses(), [404, 404, 404, 404])
})
