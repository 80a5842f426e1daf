/*
 * Checks the order of sorted invoice lines, including a line without metadata and a missing list.
 */
import {getOrderedInvoiceItems} from './invoiceLines'

test('fees and discounts come after the purchased items', () => {
  const types = ['achDiscount', 'custom', 'outOfBandDiscount', 'serviceFee', 'product']
  const lines = [...types.map(type => ({metadata: {type}})), {metadata: null}]
  const ordered = getOrderedInvoiceItems(lines).map(line => line.metadata?.type)
  // Other types and null metadata rank -1, so the stable sort keeps them in their given order
  // before `serviceFee` at 0.
  expect(ordered).toEqual(['custom', 'product', undefined, 'serviceFee', 'outOfBandDiscount', 'achDiscount'])
  // The given list itself isn't sorted.
  expect(lines[0]?.metadata?.type).toBe('achDiscount')
  expect(getOrderedInvoiceItems(null)).toEqual([])
})
