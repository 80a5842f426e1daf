/**
 * The aspect ratios (width / height) of images and videos that were shown before, by URL. With these, they have the
 * right size at once when they are rendered again.
 */
export const aspectRatios = new Map<string, number>()
