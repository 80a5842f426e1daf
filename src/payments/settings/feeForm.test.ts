import {feesOf, fitsPercent, storedForm} from './feeForm'

const stored = {serviceFee: {enabled: true, percent: 0.0375, thresholdDollarValue: 10}}

test('a share that is finer than it is shown survives unless somebody types another', () => {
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

test.each([
  ['5', true],
  ['.5', true],
  ['', true],
  ['5.5', false],
  ['5,5', false],
  [',', true],
  ['x', false],
  ['1.2.3', true],
])('a field of percents and the text "%s"', (text, fits) => expect(fitsPercent(text)).toBe(fits))
