/*
 * Checks the rules for a new discount and how existing ones are searched and shown as expired. The
 * form cases override a few fields of `emptyDiscount`, so each starts as a one-time percentage.
 * Requests are compared as whole objects, and the search runs through `searchRecords` with the
 * texts that `discountSearchTexts` picks.
 */
import type {Coupon} from '#/core/paymentRecords'
import {searchRecords} from '../searchRecords'
import {
  type DiscountFields,
  discountRequest,
  discountSearchTexts,
  emptyDiscount,
  errorsOf,
  isExpiredButMarkedValid,
} from './discounts'

const invalidValue = 'Please enter a valid discount value'

// A fixed amount has no upper limit, so 100.5 fails only as a percentage. '1,000' has to be
// refused, not read as 1.
test.each<[Partial<DiscountFields>, object]>([
  [
    {name: ' ', value: ''},
    {name: 'Name is required', value: invalidValue},
  ],
  [{name: 'Staff', value: '0'}, {value: invalidValue}],
  [{name: 'Staff', value: '-5'}, {value: invalidValue}],
  [{name: 'Staff', value: '10 or 20'}, {value: invalidValue}],
  [{name: 'Staff', value: '1,000', type: 'amount'}, {value: invalidValue}],
  [{name: 'Staff', value: '100'}, {}],
  [{name: 'Staff', value: '100.5'}, {value: 'Percentage cannot exceed 100%'}],
  [{name: 'Staff', value: '100.5', type: 'amount'}, {}],
])('the form with %j shows the errors %j', (fields, errors) => {
  expect(errorsOf({...emptyDiscount, ...fields})).toEqual(errors)
})

test('a fixed amount is sent in dollars, and a description only when there is one', () => {
  const fields = {...emptyDiscount, name: 'Early', type: 'amount' as const, value: '25.50'}
  const sent = {name: 'Early', type: 'amount', value: 25.5, duration: 'once', currency: 'usd'}
  expect(discountRequest(fields)).toEqual(sent)
  // An empty description spreads nothing into the request, so `metadata` is absent above and
  // appears only here.
  expect(discountRequest({...fields, description: 'For May'})).toEqual({...sent, metadata: {description: 'For May'}})
})

test('a discount is found by its name and value, and an inactive one isn’t also marked as expired', () => {
  const coupons: Coupon[] = [
    {id: 'tenth', name: 'Staff', percent_off: 10, amount_off: null},
    {id: 'dollars', percent_off: null, amount_off: 2500},
  ]
  const found = (query: string) => searchRecords(coupons, query, discountSearchTexts).map(({id}) => id)
  expect([found('sTaff'), found('10%'), found('$25.00'), found('  ')]).toEqual([
    ['tenth'],
    ['tenth'],
    ['dollars'],
    ['tenth', 'dollars'],
  ])
  // `redeem_by` is in seconds, the clock in milliseconds. 100,999 ms rounds down to second 100,
  // which isn't after 100 yet. 101,000 ms is.
  const past = {id: 'past', redeem_by: 100}
  expect([
    isExpiredButMarkedValid({...past, valid: true}, 101_000),
    isExpiredButMarkedValid({...past, valid: true}, 100_999),
  ]).toEqual([true, false])
  expect(isExpiredButMarkedValid({...past, valid: false}, 101_000)).toBe(false)
})
