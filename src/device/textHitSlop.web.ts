/** Not needed in browsers: public/index.html enlarges the hit areas of small controls. */
export const textHitSlop = {}
