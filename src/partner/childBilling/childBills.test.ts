import dayjs from 'dayjs'
import type {Charge, HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {paymentEntryTexts} from '#/money/entries'
import {amountUnlessFailed, recordsOfChild, withOtherPayer} from './childBills'

const now = dayjs('2027-04-12').valueOf()
const on = (day: string) => dayjs(day).unix()
const invoice = (id: string, fields: Partial<Invoice> = {}) => ({id, amount_due: 1250, ...fields}) as Invoice
const charge = (id: string, fields: Partial<Charge> = {}) =>
  ({id, amount: 4000, created: on('2026-03-05'), ...fields}) as Charge

test('finds the payments that have the child’s id, and those whose invoice has it', () => {
  const tag = (id: string) => ({metadata: {wfChildID: id}})
  const entries: HistoryEntry[] = [
    charge('own', tag('501')),
    charge('another’s', tag('50')),
    charge('through its invoice', {invoice: invoice('1', tag('501'))}),
    charge('nobody’s', {invoice: 'in_1'}),
  ]
  expect(recordsOfChild(entries, 501).map(({id}) => id)).toEqual(['own', 'through its invoice'])
})

test('a failed payment is marked as such, and its amount counts as 0', () => {
  const entries: HistoryEntry[] = [
    charge('paid', {status: 'succeeded', description: 'Lunch'}),
    charge('refused', {status: 'failed'}),
    {
      ...invoice('cash', {total: 700, created: on('2027-01-08')}),
      status_transitions: {paid_at: on('2027-02-01')},
      type: 'paid_out_of_band_invoice',
    },
  ]
  expect(entries.map(amountUnlessFailed)).toEqual([4000, 0, 700])
  expect(
    entries
      .map(entry => paymentEntryTexts(entry, {now}))
      .map(({title, detail, note}) => [title, detail?.text, note?.text]),
  ).toEqual([
    ['Lunch', 'Mar 5, 2026', 'Paid'],
    ['Payment', 'Mar 5, 2026', 'Failed'],
    ['Payment', 'Feb 1', 'Paid manually'],
  ])
})

test('an entry names the billed customer, unless that is the child’s current payer', () => {
  const texts = {title: 'Lunch', amount: '$25.00', detail: {text: 'Renews May 1'}}
  const ofNora: Subscription = {id: 'lunch', customer: {id: 'cus_nora', name: 'Nora'}}
  const textFor = (payerID?: string) => withOtherPayer(texts, ofNora, payerID).detail?.text
  expect(textFor('cus_nora')).toBe('Renews May 1')
  expect(textFor('cus_sam')).toBe('Renews May 1, billed to Nora')
  expect(textFor()).toBe('Renews May 1, billed to Nora')
})
