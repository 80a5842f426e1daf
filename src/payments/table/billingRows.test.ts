import type {Charge, Invoice, Subscription} from '#/core/paymentRecords'
import {accountsToBill, type BillingData, type BillingRow, billingRows} from './billingRows'
import {filterRows, isFiltered, noFilters} from './filterRows'
import {type Column, type Direction, sortRows} from './sortRows'

const now = Date.parse('2026-05-10T12:00:00Z')
const pastDueDate = now / 1000 - 60

const invoiceOf = (customer: Invoice['customer'], amount_due: number, fields: Partial<Invoice> = {}): Invoice => ({
  ...{id: 'in', created: 0, amount_paid: 0, subtotal: amount_due, total: amount_due, customer, amount_due},
  ...fields,
})
const subscriptionOf = (customer: string, name: string, unit_amount: number, child?: string): Subscription => ({
  id: 'sub',
  status: 'active',
  customer,
  items: {data: [{quantity: 2, price: {id: 'p', unit_amount, recurring: {interval: 'month'}, product: {name}}}]},
  metadata: child ? {wfChildID: child} : {},
})
const payment: Charge = {id: 'ch', amount: 500, created: 0, customer: {id: 'cus_zoe', name: 'Zoe', email: null}}

const data: BillingData = {
  // In the school service, a session is a school year.
  children: [
    {id: 12, first_name: 'Ben', last_name: 'Oak', classroom_ids: [3], isCurrentSession: true},
    {id: 7, first_name: 'Ada', last_name: 'Elm', last_day: '2026-05-01', isCurrentSession: true},
    {id: 9, first_name: 'Cleo', last_name: 'Ash', first_day: '2026-09-01', isCurrentSession: false},
  ],
  payers: {12: {billingUserID: 'pat'}, 7: {billingUserID: 'gone'}, 9: {billingUserID: 'mo'}},
  members: [
    {uid: 'pat', firstName: 'Pat', lastName: 'Oak', email: 'pat@example.org', commerce: {stripeCustomerID: 'cus_pat'}},
    {uid: 'mo', firstName: 'Mo', lastName: 'Ash', email: 'mo@example.org'},
  ],
  subscriptions: [subscriptionOf('cus_pat', 'Lunch', 1000, '12'), subscriptionOf('cus_pat', 'Bus', 500)],
  unpaidInvoices: [
    invoiceOf('cus_pat', 900, {metadata: {wfChildID: '12'}, due_date: pastDueDate}),
    invoiceOf({id: 'cus_kim', name: 'Kim'}, 300, {metadata: {wfChildID: '12'}}),
    // The school's list doesn't contain this child.
    invoiceOf('cus_kim', 700, {metadata: {wfChildID: '99'}, due_date: pastDueDate}),
    invoiceOf(null, 100),
  ],
  payments: [
    payment,
    {...payment, customer: 'cus_paid', invoice: invoiceOf('cus_paid', 0, {metadata: {wfChildID: '7'}})},
  ],
  paymentMethods: {
    cus_pat: {type: 'us_bank_account', us_bank_account: {bank_name: 'Mill Bank'}},
    cus_zoe: {type: 'card', card: {brand: 'visa'}},
    cus_kim: {type: 'link'},
  },
}
const rows = billingRows(data, now)
const namesOf = (some: BillingRow[]) => some.map(({child, account}) => child?.first_name ?? account?.name)

test('each invoice is in the row of its child, or else of its payer', () => {
  expect(
    rows.map(({key, payer, subscriptions, outstanding, overdue}) => [
      ...[key, payer?.uid, subscriptions.length, outstanding, overdue],
    ]),
  ).toEqual([
    ['7', undefined, 0, 0, 0],
    ['9', 'mo', 0, 0, 0],
    ['12', 'pat', 1, 1200, 900],
    ['cus_pat', 'pat', 1, 0, 0],
    ['cus_kim', undefined, 0, 700, 700],
    ['cus_zoe', undefined, 0, 0, 0],
  ])
  // Two people have to pay invoices for Ben: his payer Pat, and Kim.
  expect(rows.flatMap(({otherDebtors, isShared}) => otherDebtors.map(name => [name, isShared]))).toEqual([
    ['Kim', true],
  ])
  expect(rows.flatMap(({account}) => account ?? [])).toEqual([
    {name: 'Pat Oak', email: 'pat@example.org'},
    {name: 'Unknown Customer', email: 'No email'},
    {name: 'Zoe', email: 'No email'},
  ])
})

test.each<[Column, Direction, string]>([
  ['account', 'asc', 'Ada Ben Cleo Pat Oak Unknown Customer Zoe'],
  ['account', 'desc', 'Cleo Ben Ada Zoe Unknown Customer Pat Oak'],
  ['paymentProfile', 'asc', 'Cleo Ben Ada Pat Oak Unknown Customer Zoe'],
  ['paymentProfile', 'desc', 'Ben Cleo Ada Pat Oak Unknown Customer Zoe'],
  ['paymentMethod', 'asc', 'Unknown Customer Zoe Ben Pat Oak Ada Cleo'],
  ['subscriptions', 'desc', 'Ben Pat Oak Ada Cleo Unknown Customer Zoe'],
  ['outstanding', 'desc', 'Ben Unknown Customer Ada Cleo Pat Oak Zoe'],
  ['overdue', 'asc', 'Ada Cleo Pat Oak Zoe Unknown Customer Ben'],
])('sorted by %s, %s', (column, direction, names) => {
  expect(namesOf(sortRows(rows, column, direction)).join(' ')).toBe(names)
})

test.each<[Partial<typeof noFilters>, string, string[]]>([
  [{}, ' ', ['Ada', 'Cleo', 'Ben', 'Pat Oak', 'Unknown Customer', 'Zoe']],
  [{paymentMethod: 'card'}, '', ['Unknown Customer', 'Zoe']],
  [{paymentMethod: 'not_set'}, '', ['Ada', 'Cleo']],
  [{classroom: '3'}, '', ['Ben']],
  [{childStatus: 'current'}, '', ['Ben']],
  [{childStatus: 'incoming'}, '', ['Cleo']],
  [{childStatus: 'left'}, '', ['Ada']],
  [{overdueOnly: true}, '', ['Ben', 'Unknown Customer']],
  [{noPaymentProfile: true}, '', ['Ada']],
  [{billableOnly: true}, '', ['Cleo', 'Ben']],
  [{billableOnly: true, noPaymentProfile: true}, '', []],
  [{}, 'NO EMAIL', ['Unknown Customer', 'Zoe']],
  [{}, 'pat@', ['Ben', 'Pat Oak']],
  [{}, 'kim', ['Ben']],
  [{}, 'lunch (2)', ['Ben']],
  [{}, 'lunch ', ['Ben']],
  [{}, 'ben ', ['Ben']],
])('filtered by %j and "%s"', (filters, query, names) => {
  expect(namesOf(filterRows(rows, {...noFilters, ...filters}, query, now))).toEqual(names)
  expect(isFiltered({...noFilters, ...filters})).toBe(Object.keys(filters).length > 0)
})

test('selected children are billed to their payers, and left out if they have no payer', () => {
  expect(accountsToBill(rows, new Set([12, 7, 1000]))).toEqual([
    {
      userID: 'pat',
      type: 'child',
      child: data.children[0],
      name: 'Ben Oak',
      defaultPaymentMethod: data.paymentMethods.cus_pat,
    },
  ])
})
