/** How long the processor's lists may lack a new invoice, in ms. */
export const listLag = 3000
