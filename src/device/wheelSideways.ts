/** Lets the mouse wheel scroll a horizontal row. Needed only in browsers. */
export const wheelSideways = {}
