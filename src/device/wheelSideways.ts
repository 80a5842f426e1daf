/** Only browsers have a wheel. */
export const wheelSideways = {}
