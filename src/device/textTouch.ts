/** Makes a single line of text easier to hit, without taking more room. */
export const textTouch = {paddingVertical: 8, marginVertical: -8}
