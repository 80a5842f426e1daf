import type {InvoiceDraft} from '#/core/billing'
import {intervalsOf, isOneTime} from './items'
import {endsBeforeStart} from './schedule'
import {calculateTotal, couponsPerInvoice, itemTotal} from './totals'

const mixedIntervals = {
  title: 'Mixed Subscription Intervals Detected',
  lines: [
    'Your invoice contains subscription products with different billing frequencies (e.g., both monthly and weekly items).',
    'Please modify your invoice to only include subscription products with the same billing interval:',
    '• Remove subscription products with different intervals, or',
    '• Create separate invoices for each interval type',
  ],
}

const endBeforeStart = {
  title: 'End Date Before Start Date',
  lines: ['The subscription would end before it begins. Please choose a later end date.'],
}

const largeDiscount = {
  title: 'Discount Too Large',
  lines: [
    'The one-time and the recurring items are billed apart, and this discount is larger than either of them.',
    'Please choose a smaller one, or create two invoices.',
  ],
}

const nothingLeft = {
  title: 'Nothing Left to Pay',
  lines: ['What is taken off is as much as the one-time items cost, or more. Please take off less.'],
}

const onlyOneTime = {
  title: 'This Comes Off One-Time Items Only',
  lines: [
    'The subscription is billed apart, so nothing comes off it here, and there is nothing left of the one-time items.',
    'To make the subscription cheaper, please add a discount instead.',
  ],
}

/** Why this invoice can't be created. Null if it can. */
export function draftError({items, coupon, ...dates}: InvoiceDraft) {
  const intervals = intervalsOf(items)
  if (intervals.length > 1) return mixedIntervals
  if (intervals.length === 1 && endsBeforeStart(dates)) return endBeforeStart
  const oneTime = items.filter(isOneTime)
  if (oneTime.some(item => itemTotal(item) < 0) && Number(calculateTotal(oneTime)) <= 0) {
    return intervals.length === 1 ? onlyOneTime : nothingLeft
  }
  // The result is undefined only if the discount is larger than each invoice.
  return couponsPerInvoice(items, coupon) ? null : largeDiscount
}
