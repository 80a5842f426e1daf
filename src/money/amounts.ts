// What the payment processor counts in cents, as people read it.

/** "9.00" */
export const centsToDollarString = (cents?: number | null) => ((cents || 0) / 100).toFixed(2)

/** "$9.00", "-$2.50" */
export const exactAmount = (cents?: number | null) =>
  `${Number(cents) < 0 ? '-' : ''}$${centsToDollarString(Math.abs(cents || 0))}`

/** "$9", "$9.50": for rows. */
export const shortAmount = (cents?: number | null) => exactAmount(cents).replace('.00', '')

/** "$1,234.50": for totals. */
export const totalAmount = (cents?: number | null) =>
  `$${((cents || 0) / 100).toLocaleString('en-US', {minimumFractionDigits: 2, maximumFractionDigits: 2})}`

/** "$1,234.5" as the device writes numbers: for summaries. */
export const roundAmount = (cents?: number | null) => `$${((cents || 0) / 100).toLocaleString()}`

/** "$1037.00" for 1037 dollars: for what is still being reckoned. */
export const dollars = (amount: number) => `${amount < 0 ? '-' : ''}$${Math.abs(amount).toFixed(2)}`

// What people type. Its fields take a "decimal-pad", which on many phones has a comma and no point.

/** "12,50" as "12.50". A comma before three digits may mean a thousand, and stays. */
export const withPoint = (typed: string) => typed.replace(/^(\s*-?\d*),(?=\d{0,2}(?![\d.,]))/, '$1.')

/** Whoever types "1,250" doesn't mean $1. */
export const isAmount = (typed: string) => /^(\d+\.?\d{0,2}|\.\d{1,2})$/.test(withPoint(typed).trim())

/** The number that a typed text begins with, or null. */
export function numberIn(typed: string) {
  const number = Number.parseFloat(withPoint(typed))
  return Number.isFinite(number) ? number : null
}

export const amountHint = 'Write the amount in digits, such as 1250 or 12.50.'
