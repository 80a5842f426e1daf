/** Enlarges the hit area of a single line of text without changing the layout. */
export const textTouch = {paddingVertical: 8, marginVertical: -8}
