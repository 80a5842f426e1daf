/** Does nothing. On phones, this removes the number from the app's icon. Web pages have no such number. */
export const clearBadge = async () => {}
