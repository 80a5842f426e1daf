// Formats amounts that the payment processor counts in cents.

/** "9.00" */
export const centsToDollarString = (cents?: number | null) => ((cents || 0) / 100).toFixed(2)

/** "$9.00", "-$2.50" */
export const formatCents = (cents?: number | null) =>
  `${Number(cents) < 0 ? '-' : ''}$${centsToDollarString(Math.abs(cents || 0))}`

/** "$9", "$9.50": for rows. */
export const formatCentsShort = (cents?: number | null) => formatCents(cents).replace('.00', '')

/** "$1,234.50": for totals. */
export const formatTotal = (cents?: number | null) =>
  `$${((cents || 0) / 100).toLocaleString('en-US', {minimumFractionDigits: 2, maximumFractionDigits: 2})}`

/** "$1,234.5", in the number format of the device: for summaries. */
export const amountWithSeparators = (cents?: number | null) => `$${((cents || 0) / 100).toLocaleString()}`

/** Formats dollars instead of cents: 1037 is "$1037.00". */
export const formatDollars = (amount: number) => `${amount < 0 ? '-' : ''}$${Math.abs(amount).toFixed(2)}`

// Parses amounts that users have entered. On many phones, the keyboard "decimal-pad" has a comma instead of a point.

/** "12,50" becomes "12.50". A comma before three digits may separate thousands, so it stays. */
export const replaceDecimalComma = (text: string) => text.replace(/^(\s*-?\d*),(?=\d{0,2}(?![\d.,]))/, '$1.')

/**
 * Whether a text is an amount of 0 or more, with at most two decimals, such as "1250" or "12,50". "1,250" isn't: it
 * would be parsed as $1.
 */
export const isAmount = (text: string) => /^(\d+\.?\d{0,2}|\.\d{1,2})$/.test(replaceDecimalComma(text).trim())

/** The number at the beginning of a text. Null if there is none. */
export function parseAmount(text: string) {
  const number = Number.parseFloat(replaceDecimalComma(text))
  return Number.isFinite(number) ? number : null
}

export const invalidAmountText = 'Write the amount in digits, such as 1250 or 12.50.'
