import type {InvoiceLine} from '#/core/paymentRecords'
import {Rex} from '#/services/Rex'

/** Explains an invoice line that the server has added: a fee or a discount. Undefined for products and other items. */
export type Explain = (line: InvoiceLine) => string | undefined

/** "3.7%" */
const percentOf = ({metadata}: InvoiceLine) => `${((Number(metadata?.percent) || 0) * 100).toFixed(1)}%`

const nickname = () => Rex.getConfig()?.names?.nickname ?? ''

const settings = 'configurable in your Vantilo Payments settings.'

export const explainToPaymentsAdmin: Explain = line => {
  const {type, thresholdDollarValue} = line.metadata ?? {}
  const largeInvoices = Number(thresholdDollarValue) > 0 ? `invoices over $${thresholdDollarValue}` : ''
  const rate = `This is a ${percentOf(line)}`
  if (type === 'serviceFee') {
    return `${rate} service fee that's applied to ${largeInvoices || 'all invoices'} to help ${nickname()} cover its costs. This fee is ${settings}`
  }
  const condition = largeInvoices && ` on ${largeInvoices}`
  if (type === 'achDiscount') {
    return `${rate} discount that's applied for using bank payments (ACH)${condition}. This discount is ${settings}`
  }
  if (type === 'outOfBandDiscount') return `${rate} discount that's applied for paying by cash/check${condition}.`
}

export const explainToPayer: Explain = line => {
  const gift = `${nickname()} gave you this ${percentOf(line)} discount as a small "thank you" for`
  switch (line.metadata?.type) {
    case 'serviceFee':
      return `This ${percentOf(line)} service fee goes directly to ${nickname()} to help them cover their costs.`
    case 'achDiscount':
      return `${gift} using ACH bank payments as your default payment method.`
    case 'outOfBandDiscount':
      return `${gift} paying this invoice by cash/check.`
  }
}
