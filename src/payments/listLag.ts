/** How long the processor needs until its lists contain a new invoice, in ms. */
export const listLag = 3000
