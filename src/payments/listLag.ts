/** Milliseconds that the processor needs until its lists have a new bill. */
export const listLag = 3000
