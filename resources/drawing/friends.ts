import {deepViolet, violet, white} from './colours.ts'
import {area, disc, line, type Shape} from './shapes.ts'

/** A small round figure with a face, used in many scenes. It is 100 wide, with the middle of its base at 0, 0. */
export function friend(
  colour: string,
  {height = 130, eyes = 'open'}: {height?: number; eyes?: 'open' | 'closed'} = {},
): Shape[] {
  const faceY = 50 - height
  const ink = colour === violet ? white : deepViolet
  return [
    area(`M-50 ${faceY}A50 50 0 0 1 50 ${faceY}V-22A22 22 0 0 1 28 0H-28A22 22 0 0 1 -50 -22Z`, colour),
    ...(eyes === 'open'
      ? [disc(-17, faceY - 4, 6, ink), disc(17, faceY - 4, 6, ink)]
      : [
          line(`M-24 ${faceY - 6}Q-17 ${faceY + 2} -10 ${faceY - 6}`, ink, 5),
          line(`M10 ${faceY - 6}Q17 ${faceY + 2} 24 ${faceY - 6}`, ink, 5),
        ]),
    line(`M-12 ${faceY + 13}Q0 ${faceY + 26} 12 ${faceY + 13}`, ink, 6),
  ]
}
