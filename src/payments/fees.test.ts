/*
 * Checks the amounts and words that payers and admins see for fees. The first half runs totals,
 * previews and notes with one service fee of 3.7 % and one ACH discount of 2.5 %. The last table
 * covers what the app itself pays, and the service fee derived from that.
 */
import {customerTotal, feePreview, feeStatement, missedDiscount, offsettingFees, recommendedServiceFee} from './fees'

const serviceFee = {enabled: true, percent: 0.037, thresholdDollarValue: 0}
/**
 * The threshold is exclusive: an invoice of $100 gets no discount. At $1,000, the payer owes 1000
 * + 37 - 25 = 1012.
 */
const achDiscount = {enabled: true, percent: 0.025, thresholdDollarValue: 100}

test.each([
  [100, 'card', {serviceFee, achDiscount}, 103.7],
  [100, 'ach', {serviceFee, achDiscount}, 103.7],
  [1000, 'ach', {serviceFee, achDiscount}, 1012],
  [1000, 'ach', {serviceFee: {...serviceFee, enabled: false}}, 1000],
  // The fee of 38.5 cents is rounded to whole cents, as on the invoice.
  [10, 'card', {serviceFee: {...serviceFee, percent: 0.0385}}, 10.39],
] as const)('total of an invoice of $%d, paid by %s', (amount, method, fees, total) => {
  expect(customerTotal(amount, method, fees)).toBe(total)
})

const somePayByBank = {toBePaidOutOfBand: false, allPayByBank: false, nonePayByBank: false}
const fee = ['Service Fee (3.70%):', '+ $7.40']

// The threshold is compared with each bill, not with their sum. Bills of $200 and $50 give a
// discount on the first only, but fees of 7.40 + 1.85 = 9.25. Two bills of $60 get no discount,
// though they add up to $120.
test.each([
  ['some pay by bank', 200, somePayByBank, [fee, ['Possible ACH Discount (2.50%):', '- $5.00']]],
  ['all pay by bank', 200, {...somePayByBank, allPayByBank: true}, [fee, ['ACH Discount (2.50%):', '- $5.00']]],
  ['none pays by bank', 200, {...somePayByBank, nonePayByBank: true}, [fee]],
  ['in cash', 200, {...somePayByBank, toBePaidOutOfBand: true}, [fee, ['Cash/Check Discount (3.70%):', '- $7.40']]],
  ['at the threshold', 100, somePayByBank, [['Service Fee (3.70%):', '+ $3.70']]],
  [
    'two bills, one above the threshold',
    [200, 50],
    somePayByBank,
    [
      ['Service Fee (3.70%):', '+ $9.25'],
      ['Possible ACH Discount (2.50%):', '- $5.00'],
    ],
  ],
  ['two bills below the threshold', [60, 60], somePayByBank, [['Service Fee (3.70%):', '+ $4.44']]],
  ['nothing to pay', 0, somePayByBank, []],
])('previews the fees of an invoice: %s', (_, amount, payers, lines) => {
  // `flat` lets a case give one amount or a list of them.
  const preview = feePreview([amount].flat(), {serviceFee, achDiscount}, payers)
  expect(preview.lines.map(({label, amount}) => [label, amount])).toEqual(lines)
  // The footnote may mention ACH only if a line does. Without lines there is no footnote, so both
  // sides are undefined.
  expect(preview.footnote?.includes('ACH')).toBe(lines.length ? lines.flat().join().includes('ACH') : undefined)
})

// $200 is above the threshold, so only the cash flag can remove the discount here. Without a
// service fee, there is nothing to give back either.
test('the preview for cash payments has no ACH discount', () => {
  expect(feePreview([200], {achDiscount}, {...somePayByBank, toBePaidOutOfBand: true}).lines).toEqual([])
})

test.each([
  [2, '2 people have'],
  [1, '1 person has'],
  ['Ann', 'Ann has'],
  [undefined, 'this person has'],
])('says who misses the ACH discount: %s', (payers, words) => {
  expect(missedDiscount(200, {achDiscount}, payers)).toContain(`Note that ${words} not yet set up`)
  // The note rounds to whole percents, so 2.5 becomes 3, while the preview shows 2.50.
  expect(missedDiscount(200, {achDiscount}, payers)).toContain('your 3% ACH discount')
  expect(missedDiscount(100, {achDiscount}, payers)).toBeUndefined()
})

// Last columns: the service fee that the screen recommends, and the one that the button "Offset Your Fees" enters.
test.each([
  [{overallPercent: 0.01}, ['2.9% + 30¢', '0.8% (max $5)', '1%'], 4.7, '4.7'],
  [{overallPercent: 0.0075}, ['2.9% + 30¢', '0.8% (max $5)', '0.8%'], 4.5, '4.45'],
  [
    {card: {percent: 0.003, centsPerTransaction: 10}},
    ['3.2% + 40¢', '2.9% + 30¢', '0.3% + 10¢', '0.8% (max $5)', '0.8%', '0%'],
    3.7,
    '4',
  ],
  [
    {ach: {percentCombinedWithStripe: 0.01, maxFeeCentsCombinedWithStripe: 750}},
    ['2.9% + 30¢', '2.9% + 30¢', '0%', '1.0% (max $7.5)', '0.8%', '0.2%'],
    3.7,
    '3.7',
  ],
])('what an app pays for payments, and the service fee that covers it: %j', (fees, values, recommended, entered) => {
  // `overall` exists only if the platform takes a share of every payment. Otherwise the card lines
  // come first, then the ACH lines, each with its heading line.
  const {overall, ...byMethod} = feeStatement(fees)
  const lines = overall ?? ('card' in byMethod ? [...byMethod.card, ...byMethod.ach] : [])
  expect(lines.map(({value}) => value)).toEqual(values)
  // The recommendation rounds the platform's fee to one decimal first: 0.75 becomes 0.8, and 0.7 +
  // 0.8 + 3 = 4.5.
  expect(recommendedServiceFee(fees)).toBe(recommended)
  // The button keeps two decimals, 0.75 + 3.7 = 4.45, and also counts a card percentage: 0.3 + 3.7
  // = 4.
  expect(offsettingFees(fees).serviceFeePercent).toBe(entered)
})
