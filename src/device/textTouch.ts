/** A text that stands alone can be hit a little beside it, or a finger would miss its one line. */
export const textTouch = {paddingVertical: 8, marginVertical: -8}
