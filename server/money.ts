/** "$1,234.50", "-$2.50" */
export const formatCents = (cents = 0) => (cents / 100).toLocaleString('en-US', {style: 'currency', currency: 'USD'})

export const sumOf = (lines: {amount: number}[]) => lines.reduce((sum, {amount}) => sum + amount, 0)

/** A fraction of an amount in cents. Rounds like the app, which shows the same amount. */
export const shareOf = (cents: number, fraction: number) =>
  Math.round(Number(((cents / 100) * fraction).toFixed(2)) * 100)
