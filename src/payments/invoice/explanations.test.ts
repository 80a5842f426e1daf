import type {InvoiceLine} from '#/core/paymentRecords'
import {resetConfig, setConfig} from '#/core/session'
import {explainToPayer, explainToPaymentsAdmin} from './explanations'

beforeEach(() => setConfig({names: {nickname: 'Hillside'}}))
afterEach(resetConfig)

const settings = 'configurable in your Vantilo Payments settings.'

test.each<[NonNullable<InvoiceLine['metadata']>, paymentsAdmin: string, payer: string]>([
  [
    {type: 'serviceFee', percent: 0.03, thresholdDollarValue: 100},
    `This is a 3.0% service fee that's applied to invoices over $100 to help Hillside cover its costs. This fee is ${settings}`,
    'This 3.0% service fee goes directly to Hillside to help them cover their costs.',
  ],
  [
    {type: 'serviceFee', thresholdDollarValue: '0'},
    `This is a 0.0% service fee that's applied to all invoices to help Hillside cover its costs. This fee is ${settings}`,
    'This 0.0% service fee goes directly to Hillside to help them cover their costs.',
  ],
  [
    {type: 'achDiscount', percent: '0.035', thresholdDollarValue: '100'},
    `This is a 3.5% discount that's applied for using bank payments (ACH) on invoices over $100. This discount is ${settings}`,
    'Hillside gave you this 3.5% discount as a small "thank you" for using ACH bank payments as your default payment method.',
  ],
  [
    {type: 'outOfBandDiscount', percent: '0.037'},
    "This is a 3.7% discount that's applied for paying by cash/check.",
    'Hillside gave you this 3.7% discount as a small "thank you" for paying this invoice by cash/check.',
  ],
])('explains a line with %j to payments admins and the payer', (metadata, paymentsAdmin, payer) => {
  expect(explainToPaymentsAdmin({amount: 1, metadata})).toBe(paymentsAdmin)
  expect(explainToPayer({amount: 1, metadata})).toBe(payer)
})
