/**
 * Width by height of pictures and videos that were shown, by address, so that they take their room at once when they
 * are drawn again.
 */
export const proportions = new Map<string, number>()
