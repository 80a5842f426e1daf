/**
 * Remembers, by URL, the aspect ratio (width / height) of each image and video that was shown. So an image or video has
 * the right size at once when it is rendered again.
 */
export const aspectRatios = new Map<string, number>()
