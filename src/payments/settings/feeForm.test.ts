import {changedFees, feesOf, isValidPercentInput, storedForm, unsavedEdits} from './feeForm'

const stored = {serviceFee: {enabled: true, percent: 0.0375, thresholdDollarValue: 10}}

test('a percentage with more decimals than are shown is kept until it is edited', () => {
  expect(storedForm(stored)).toMatchObject({
    serviceFeePercent: '3.8',
    serviceFeeThreshold: '10',
    achDiscountPercent: '0.0',
  })
  expect(feesOf({achDiscountEnabled: true}, stored)).toEqual({
    serviceFee: {enabled: true, percent: 0.0375, thresholdDollarValue: 10},
    achDiscount: {enabled: true, percent: 0, thresholdDollarValue: 0},
  })
  expect(feesOf({serviceFeePercent: '2.5', serviceFeeThreshold: ''}, stored).serviceFee).toEqual({
    enabled: true,
    percent: 0.025,
    thresholdDollarValue: null,
  })
  expect(feesOf({serviceFeePercent: '2,5', serviceFeeThreshold: '12,50'}, stored).serviceFee).toEqual({
    enabled: true,
    percent: 0.025,
    thresholdDollarValue: 12.5,
  })
  expect(feesOf({serviceFeeThreshold: '1,000'}, stored).serviceFee.thresholdDollarValue).toBe(1000)
})

test('if a colleague saves the service fee meanwhile, an edited discount stays and is sent alone', () => {
  const edits = {serviceFeePercent: '2.5', achDiscountEnabled: true, achDiscountPercent: '1'}
  const theirs = {serviceFee: {...stored.serviceFee, percent: 0.03}}
  const remainingEdits = unsavedEdits(edits, stored, theirs)
  expect(remainingEdits).toEqual({achDiscountEnabled: true, achDiscountPercent: '1'})
  expect(changedFees(remainingEdits, theirs)).toEqual({
    achDiscount: {enabled: true, percent: 0.01, thresholdDollarValue: 0},
  })
})

test.each([
  ['10', '3.75'],
  ['10.00', '3,75'],
])('after fees are switched off and saved, nothing is left to save: $%s, %s %%', (threshold, percent) => {
  const off = {serviceFee: {...stored.serviceFee, enabled: false}}
  const edits = {serviceFeeEnabled: false, serviceFeeThreshold: threshold, serviceFeePercent: percent}
  expect(unsavedEdits({...edits, achDiscountEnabled: false, achDiscountPercent: ''}, stored, off)).toEqual({})
})

test.each([
  ['5', true],
  ['.5', true],
  ['', true],
  ['5.5', false],
  ['5,5', false],
  [',', true],
  ['x', false],
  // Only the number at the beginning counts: 1.2.
  ['1.2.3', true],
])('whether a percentage field, whose maximum is 5, accepts "%s"', (text, fits) =>
  expect(isValidPercentInput(text)).toBe(fits),
)
