import type {MediaBlock} from '#/core/blocks'

type Room = {width: number; height: number}

/**
 * The box that a picture is fitted into, in a window of this size.
 * @param proportion width by height of the picture itself, once that is known.
 */
export function mediaBox({small, ...size}: MediaBlock, room: Room, proportion?: number) {
  const width = (small ? 0.4 : size.width || 0.9) * room.width
  const height = (small ? 0.4 : size.height || 0.9) * room.width
  const isWide = proportion !== undefined && proportion > 1
  return {
    width: proportion && !isWide ? width * proportion : width,
    height: Math.min(isWide ? height / proportion : height, 0.7 * room.height),
  }
}
