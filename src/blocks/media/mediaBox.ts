import type {MediaBlock} from '#/core/blocks'

type WindowSize = {width: number; height: number}

/**
 * The size of the box into which an image is fitted. The block's own width and height are both fractions of the
 * window's width.
 * @param aspectRatio width / height, or undefined until the image is loaded.
 */
export function mediaBox({small, ...size}: MediaBlock, window: WindowSize, aspectRatio?: number) {
  const width = (small ? 0.4 : size.width || 0.9) * window.width
  const height = (small ? 0.4 : size.height || 0.9) * window.width
  const isWide = aspectRatio !== undefined && aspectRatio > 1
  return {
    width: aspectRatio && !isWide ? width * aspectRatio : width,
    height: Math.min(isWide ? height / aspectRatio : height, 0.7 * window.height),
  }
}
