/** Web pages have no badge. */
export const clearBadge = async () => {}
