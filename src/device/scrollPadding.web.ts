/**
 * Style of a scroll view with a bar at its top. Browsers scroll a focused field only to the edge of the view, where the
 * bar would cover the field.
 */
export const scrollPaddingForTopBar: object = {scrollPaddingTop: 80}
/** The same for a bar at the bottom of the scroll view. */
export const scrollPaddingForBottomBar: object = {scrollPaddingBottom: 220}
