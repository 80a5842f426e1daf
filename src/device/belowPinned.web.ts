/** Browsers scroll a field that gets the focus just into sight: that could be behind what is pinned above the page. */
export const belowPinned: object = {scrollPaddingTop: 80}
/** The same for what covers the end of a list. */
export const aboveFoot: object = {scrollPaddingBottom: 220}
