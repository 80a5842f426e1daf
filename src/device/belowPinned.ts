/** Phones scroll the focused field into view by themselves. */
export const belowPinned = {}
export const aboveFoot = {}
