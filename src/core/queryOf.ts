/** What stands after the question mark of an address. Blanks too are percent-encoded: some pages take a plus as it is. */
export const queryOf = (values: Record<string, string>) =>
  Object.entries(values)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&')
