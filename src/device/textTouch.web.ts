/** public/index.html does it for whatever is small. */
export const textTouch = {}
