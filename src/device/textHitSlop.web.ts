/** Not needed in browsers, where `enlargeHitAreas` does this for all small controls. */
export const textHitSlop = {}
