/** Whether two e-mail addresses are equal, ignoring case. False if one is missing, or both. */
export const isSameEmail = (a: unknown, b: unknown) =>
  typeof a === 'string' && typeof b === 'string' && a.toLowerCase() === b.toLowerCase()
