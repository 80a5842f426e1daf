import {deepViolet, violet, white} from './colours.ts'
import {area, disc, line, type Shape} from './shapes.ts'

/** One of the little round characters of all scenes. It stands at 0, 0 and is 100 wide. */
export function friend(
  colour: string,
  {height = 130, eyes = 'open'}: {height?: number; eyes?: 'open' | 'closed'} = {},
): Shape[] {
  const face = 50 - height
  const ink = colour === violet ? white : deepViolet
  return [
    area(`M-50 ${face}A50 50 0 0 1 50 ${face}V-22A22 22 0 0 1 28 0H-28A22 22 0 0 1 -50 -22Z`, colour),
    ...(eyes === 'open'
      ? [disc(-17, face - 4, 6, ink), disc(17, face - 4, 6, ink)]
      : [
          line(`M-24 ${face - 6}Q-17 ${face + 2} -10 ${face - 6}`, ink, 5),
          line(`M10 ${face - 6}Q17 ${face + 2} 24 ${face - 6}`, ink, 5),
        ]),
    line(`M-12 ${face + 13}Q0 ${face + 26} 12 ${face + 13}`, ink, 6),
  ]
}
