/** Phones bring the field that somebody writes in well into sight by themselves. */
export const belowPinned = {}
