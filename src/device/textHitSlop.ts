/** Enlarges the hit area of a single line of text without changing the layout. */
export const textHitSlop = {paddingVertical: 8, marginVertical: -8}
