const lastKinds = ['serviceFee', 'outOfBandDiscount', 'achDiscount']

/** Fees and discounts go last: the first line names the invoice. */
export const getOrderedInvoiceItems = <Line extends {metadata?: {type?: string} | null}>(lines?: Line[] | null) => {
  const place = (line: Line) => lastKinds.indexOf(line.metadata?.type ?? '')
  return [...(lines ?? [])].sort((a, b) => place(a) - place(b))
}
