/**
 * Style that enlarges the hit area of a line of text. It is empty in browsers, where `enlargeHitAreas` enlarges the hit
 * areas of all small controls.
 */
export const textHitSlop = {}
