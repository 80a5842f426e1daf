/** A page has no icon with a number. */
export const clearBadge = async () => {}
