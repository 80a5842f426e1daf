/** Milliseconds that the processor needs until its lists have a new bill. */
export const settling = 3000
