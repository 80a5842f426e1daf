const lastKinds = ['serviceFee', 'outOfBandDiscount', 'achDiscount']

/** Sorts fees and discounts last, since the first line is also used as the invoice's title. */
export const getOrderedInvoiceItems = <Line extends {metadata?: {type?: string} | null}>(lines?: Line[] | null) => {
  const rank = (line: Line) => lastKinds.indexOf(line.metadata?.type ?? '')
  return [...(lines ?? [])].sort((a, b) => rank(a) - rank(b))
}
