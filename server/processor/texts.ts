import type {PaymentMethod, Price} from '#/core/paymentRecords'

// Texts for the processor's pages and PDF files.

export const dayOf = (seconds: number) => new Date(seconds * 1000).toLocaleDateString('en-US', {dateStyle: 'medium'})

/** " every month", " every 3 months". The space separates it from the amount. Empty for a one-time price. */
export function intervalText({recurring}: Pick<Price, 'recurring'>) {
  if (!recurring) return ''
  const {interval, interval_count: count = 1} = recurring
  return count > 1 ? ` every ${count} ${interval}s` : ` every ${interval}`
}

/** "Visa •••• 4242" */
export function nameOfMethod({card, us_bank_account: bank}: PaymentMethod) {
  const name = bank
    ? (bank.bank_name ?? 'Bank account')
    : `${card?.brand?.charAt(0).toUpperCase()}${card?.brand?.slice(1)}`
  return `${name} ••••\u00a0${(bank ?? card)?.last4}`
}
