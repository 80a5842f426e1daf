/** Browsers scroll a focused field only to the edge of the view, where a bar at the top of the page could cover it. */
export const belowPinned: object = {scrollPaddingTop: 80}
/** The same for elements that cover the end of a list. */
export const aboveFoot: object = {scrollPaddingBottom: 220}
