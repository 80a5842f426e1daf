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
export const dollars = (amount: number) => `$${amount.toFixed(2)}`

/** Whoever types "1,250" or "12,50" means neither $1 nor $12. */
export const isAmount = (typed: string) => /^(\d+\.?\d{0,2}|\.\d{1,2})$/.test(typed.trim())

export const amountHint = 'Write the amount in digits, such as 1250 or 12.50.'
