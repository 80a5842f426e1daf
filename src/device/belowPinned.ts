/** Phones scroll a focused field into view correctly by themselves. */
export const belowPinned = {}
export const aboveFoot = {}
