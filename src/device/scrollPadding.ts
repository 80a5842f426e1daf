/** Phones scroll a focused field into view correctly by themselves. */
export const paddingBelowTopBar = {}
export const paddingAboveBottomBar = {}
