/*
 * Checks how orders and subscription payments are combined, for the member's list and for the
 * seller's, and what a search finds in each. The database calls are replaced by spies, while the
 * filtering, sorting and search code runs for real. Each test starts with the same subscription
 * details, except that the id 'lost' fails to load.
 */
import type {OwnOrder, ShopOrder} from '#/core/paymentRecords'
import {searchItems} from '#/core/search'
import {Database} from '#/services/Database'
import {searchRecords} from '../searchRecords'
import {orderSearchTexts, withSubscriptionPayments} from './ownOrderEntries'
import {fetchOrders, withSearchText} from './shopOrders'

jest.mock('#/data/backend', () => ({}))

const payment = (date: string, status = 'paid') => ({id: date, date, amount: 1999, status})
/**
 * Deliberately unsorted, with one charge that isn't paid. Filtered and sorted, it leaves
 * September, October and November. September counts as the order itself, so a member's list gains
 * two rows.
 */
const charges = [payment('2026-11-05'), payment('2026-09-05'), payment('2026-12-05', 'open'), payment('2026-10-05')]
const details = jest.spyOn(Database, 'fetchStripeConnectedAccountSubscriptionDetails')
beforeEach(() => {
  // A failed load of a subscription is logged, which would clutter the test output.
  jest.spyOn(console, 'log').mockImplementation()
  // The reset also removes the rejection that a test below sets, so the order of the tests doesn't
  // matter.
  details.mockReset()
  details.mockImplementation(async id => {
    if (id === 'lost') throw new Error('offline')
    return {subscriptionID: id, canceledAt: '2026-12-01', charges}
  })
})

const club: OwnOrder = {
  sessionID: 'club',
  timestamp: '2026-09-05',
  totalPrice: 2500,
  mode: 'subscription',
  subscriptionID: 'sub',
  customerID: 'payer',
  lineItems: [{product: {name: 'Club', description: 'Each Tuesday'}, questionResponses: '{"Size":"Large"}'}],
}
const shirt: OwnOrder = {sessionID: 'shirt', timestamp: '2026-10-20', lineItems: [{product: {name: 'T-Shirt'}}]}

test('successful later payments of a subscription are listed among the orders, newest first', async () => {
  const entries = await withSubscriptionPayments([{...club, sessionID: 'old', subscriptionID: 'lost'}, club, shirt])
  // 'old' can't load its subscription and has no earlier details, so it adds just its own row. It
  // shares its time with 'club', and the stable sort keeps the two in input order.
  expect(entries.map(({sessionID}) => sessionID)).toEqual(['2026-11-05', 'shirt', '2026-10-05', 'old', 'club'])
  expect(entries[0]).toMatchObject({isSubscriptionCharge: true, totalPrice: 1999, lineItems: club.lineItems})
  // Later payments are built from chosen fields and not copied from the order, so the customer
  // stays on the order's own row.
  expect(entries[0]).not.toHaveProperty('customerID')
  expect(entries[4]).toMatchObject({customerID: 'payer', canceledAt: '2026-12-01'})

  // Forgets the calls made above but keeps the mocked result. `club` still has its subscription id
  // here, so this shows that the mode alone can rule out a load.
  details.mockClear()
  const oneTimeOrders = [club, shirt].map(order => ({...order, mode: 'payment'}))
  expect(await withSubscriptionPayments(oneTimeOrders)).toEqual(oneTimeOrders)
  expect(details).not.toHaveBeenCalled()
})

test('payments stay in the list if a reload fails', async () => {
  const loaded = new Map()
  const entries = await withSubscriptionPayments([club], loaded)
  // The first call has filled `loaded`, so this failure falls back on it. The three entries are
  // the order and its two later payments.
  details.mockRejectedValue(new Error('offline'))
  expect(await withSubscriptionPayments([club], loaded)).toEqual(entries)
  expect(entries).toHaveLength(3)
})

// A blank query keeps the whole list. The price is searched as text, so 2500 cents match "25.00",
// and an answer is found together with its question.
test.each([
  ['  ', ['club', 'shirt']],
  ['SHIRT', ['shirt']],
  ['25.00', ['club']],
  ['size: large', ['club']],
  ['oct 20, 2026', ['shirt']],
])('a member who searches for "%s" finds %j', (query, ids) => {
  expect(searchRecords([club, shirt], query, orderSearchTexts).map(({sessionID}) => sessionID)).toEqual(ids)
})

test('a seller sees all payments of an order, and finds it by the name in the buyer’s member record', async () => {
  const orders: ShopOrder[] = [
    {id: 'a', isSubscription: true, subscriptionID: 'sub', metadata: {userID: 'nora'}, customerDetails: {name: 'Mum'}},
    {id: 'b', metadata: {userID: 'gone'}, customerDetails: {name: 'Nora Mum'}},
  ]
  jest.spyOn(Database, 'fetchStripeConnectedAccountOrders').mockResolvedValue(orders)
  const listed = await fetchOrders()
  expect(listed.map(({payments}) => payments.map(({date}) => date))).toEqual([
    ['2026-09-05', '2026-10-05', '2026-11-05'],
    [],
  ])
  const members = new Map([['nora', {uid: 'nora', firstName: 'Nora', lastName: 'Whitfield'}]])
  const ids = (query: string) =>
    searchItems(
      listed.map(order => withSearchText(order, members)),
      query,
      'searchableText',
    ).map(({id}) => id)
  // Order 'a' is listed as Nora Whitfield, which replaces the "Mum" typed at checkout. The user of
  // 'b' has no record, so "Nora Mum" stays and both "mum" and "nora" find it.
  expect([ids('whitfield'), ids('mum'), ids('nora')]).toEqual([['a'], ['b'], ['a', 'b']])
})
