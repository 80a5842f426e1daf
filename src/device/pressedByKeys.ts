/** On a phone the system presses what has the focus. */
export const pressedByKeys = {}
