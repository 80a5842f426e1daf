/** Whether two e-mail addresses are one. Admins write those of invitations themselves, where anything may stand. */
export const isSameAddress = (a: unknown, b: unknown) =>
  typeof a === 'string' && typeof b === 'string' && a.toLowerCase() === b.toLowerCase()
