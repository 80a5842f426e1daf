/** How long it may take until the payment processor's lists contain a new invoice, in ms. */
export const listLag = 3000
