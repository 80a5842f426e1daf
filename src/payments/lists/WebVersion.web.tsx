/** Whoever uses a browser is there already. */
export const WebVersion = () => null
