import type {MediaBlock} from '#/core/blocks'

type WindowSize = {width: number; height: number}

/**
 * The box into which an image is fitted, in a window of this size.
 * @param proportion the image's aspect ratio (width / height), once it is known.
 */
export function mediaBox({small, ...size}: MediaBlock, window: WindowSize, proportion?: number) {
  const width = (small ? 0.4 : size.width || 0.9) * window.width
  const height = (small ? 0.4 : size.height || 0.9) * window.width
  const isWide = proportion !== undefined && proportion > 1
  return {
    width: proportion && !isWide ? width * proportion : width,
    height: Math.min(isWide ? height / proportion : height, 0.7 * window.height),
  }
}
