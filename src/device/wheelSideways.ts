/** Needed only in browsers. */
export const wheelSideways = {}
