/** Query string of a URL, without the question mark. Spaces become %20, since some pages don't decode a plus sign. */
export const toQueryString = (values: Record<string, string>) =>
  Object.entries(values)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&')
