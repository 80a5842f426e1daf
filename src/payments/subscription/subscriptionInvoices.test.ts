/*
 * Checks the words for an invoice's status against a fixed clock, and the rule that tells trial
 * invoices from others.
 */
import type {Invoice} from '#/core/paymentRecords'
import {isTrialInvoice, subscriptionInvoiceStatusLabel} from './subscriptionInvoices'

const now = new Date(2026, 2, 10, 12)
/**
 * Takes local time with months from 0, and converts milliseconds to the seconds that the records
 * use.
 */
const inSeconds = (...day: [number, number, number, number?, number?]) => new Date(...day).getTime() / 1000

/**
 * A base for the cases, which override only the fields they are about.
 */
const invoice: Invoice = {id: 'in', amount_due: 0, amount_paid: 0, subtotal: 0, total: 0, created: 0}

// One minute before now is overdue, one minute after is still due. The year appears only if it
// differs from that of now.
test.each([
  [{status: 'paid', due_date: inSeconds(2026, 1, 1)}, 'Paid'],
  [{status: 'open', due_date: inSeconds(2026, 2, 10, 11, 59)}, 'Overdue'],
  [{status: 'open', due_date: inSeconds(2026, 2, 10, 12, 1)}, 'Due Mar 10'],
  [{status: 'open', due_date: inSeconds(2027, 0, 31)}, 'Due Jan 31, 2027'],
  [{status: 'void', due_date: inSeconds(2025, 11, 31)}, 'void'],
  [{status: 'open'}, 'Due now'],
  [{status: 'void'}, 'void'],
])('an invoice with %j is shown as "%s"', (state, word) => {
  expect(subscriptionInvoiceStatusLabel({...invoice, ...state}, now.getTime()).word).toBe(word)
})

test('a trial invoice is a paid $0 invoice with a line for a trial period', () => {
  // The tested line comes second, so looking at the first line alone wouldn't be enough.
  const lines = (description: string) => ({
    data: [
      {description: 'Lunch', amount: 0},
      {description, amount: 0},
    ],
  })
  const trial = {...invoice, status: 'paid', lines: lines('Trial period for Lunch')}
  expect(isTrialInvoice(trial)).toBe(true)
  expect(isTrialInvoice({...trial, status: 'open'})).toBe(false)
  expect(isTrialInvoice({...trial, amount_paid: 900, total: 900})).toBe(false)
  expect(isTrialInvoice({...trial, lines: lines('A free week')})).toBe(false)
})
