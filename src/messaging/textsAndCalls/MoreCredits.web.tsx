/** Whoever uses a browser is there already. */
export const MoreCredits = () => null
