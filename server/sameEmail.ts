/** Whether two e-mail addresses are equal. Takes any values, since admins can write anything into an invitation. */
export const isSameEmail = (a: unknown, b: unknown) =>
  typeof a === 'string' && typeof b === 'string' && a.toLowerCase() === b.toLowerCase()
