/** Whether two e-mail addresses are equal. Admins edit those of invitations, so they may contain anything. */
export const isSameEmail = (a: unknown, b: unknown) =>
  typeof a === 'string' && typeof b === 'string' && a.toLowerCase() === b.toLowerCase()
