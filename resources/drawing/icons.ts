import {coral, deepViolet, green, lilac, orange, red, softViolet, violet, white, yellow} from './colours.ts'
import {type Drawing, squareDrawing} from './drawing.ts'
import {vantiloEmblem, wrenfieldEmblem} from './marks.ts'
import {area, at, box, disc, heart, line, oval, type Shape, svg} from './shapes.ts'

/** The icon of another service: a coloured disc with a simple symbol instead of its logo. */
const badge = (background: string, symbol: Shape[]) => squareDrawing(256, [disc(0, 0, 126, background), ...symbol])

/** An icon that screens can show in any colour, since they use only its shape. `holes` are cut out of it. */
function plain(shapes: Shape[], holes: Shape[] = []): Drawing {
  if (holes.length === 0) return squareDrawing(256, shapes)
  const mask = `<mask id="holes"><rect x="-128" y="-128" width="256" height="256" fill="#fff"/>${svg(holes)}</mask>`
  return squareDrawing(256, `${mask}<g mask="url(#holes)">${svg(shapes)}</g>`)
}

/** The colour of what is cut out. */
const hole = '#000'

const star = (radius: number, fill: string) => {
  const points = Array.from({length: 10}, (_, n) => {
    const [angle, reach] = [(Math.PI * n) / 5 - Math.PI / 2, n % 2 ? radius * 0.52 : radius]
    return `${(Math.cos(angle) * reach).toFixed(1)} ${(Math.sin(angle) * reach).toFixed(1)}`
  })
  return {path: `M${points.join('L')}Z`, fill, line: fill, width: radius * 0.24}
}

export const icons: Record<string, Drawing> = {
  'vantilo-logo-smile': squareDrawing(256, vantiloEmblem()),
  'wrenfield-logo-circle': squareDrawing(256, wrenfieldEmblem()),
  brevant: plain(
    [
      area('M-66 -112H14A53 53 0 0 1 14 -6H-66A20 20 0 0 1 -86 -26V-92A20 20 0 0 1 -66 -112Z', violet),
      area('M-66 8H26A52 52 0 0 1 26 112H-66A20 20 0 0 1 -86 92V28A20 20 0 0 1 -66 8Z', violet),
    ],
    [disc(6, -59, 20, hole), line('M-38 50Q-4 82 30 50', hole, 20)],
  ),

  social_media: plain(
    [
      area(
        'M-40 -110H40A74 74 0 0 1 114 -36V10A74 74 0 0 1 40 84H6L-48 122Q-60 128 -60 114V82A74 74 0 0 1 -114 10V-36A74 74 0 0 1 -40 -110Z',
        violet,
      ),
    ],
    [at(0, -10, [area(heart, hole)], {scale: 0.92})],
  ),
  foot: plain([
    area(
      'M-8 -42C30 -48 52 -22 46 14C42 40 34 56 34 82C34 106 18 120 -6 120C-32 120 -46 102 -44 78C-42 52 -62 30 -60 0C-58 -24 -36 -38 -8 -42Z',
      violet,
    ),
    oval(-54, -72, 25, 31, violet),
    oval(-9, -92, 17, 20, violet),
    oval(28, -84, 15, 18, violet),
    oval(58, -64, 13, 16, violet),
    oval(78, -36, 11, 14, violet),
  ]),
  laserHairRemoval: plain([
    at(52, -58, [box(-34, -58, 68, 108, 26, violet), area('M-24 58H24L12 84H-12Z', violet)], {turn: 40}),
    line('M-18 18L-32 36M-40 -4L-58 6M14 32L12 52', violet, 13),
    line('M-112 94H112', violet, 24),
    line('M-84 80Q-86 56 -104 42M64 80Q66 52 88 36', violet, 14),
  ]),
  flocknote: plain(
    [
      area(
        'M-64 -108H64A44 44 0 0 1 108 -64V24A44 44 0 0 1 64 68H10L-40 110Q-54 118 -54 102V68H-64A44 44 0 0 1 -108 24V-64A44 44 0 0 1 -64 -108Z',
        violet,
      ),
    ],
    [line('M-56 -50H56M-56 -6H18', hole, 22)],
  ),
  fallowmere_sapa: plain(
    [
      at(
        0,
        0,
        [
          area(
            'M-92 -66H92A22 22 0 0 1 114 -44V-24A24 24 0 0 0 114 24V44A22 22 0 0 1 92 66H-92A22 22 0 0 1 -114 44V24A24 24 0 0 0 -114 -24V-44A22 22 0 0 1 -92 -66Z',
            violet,
          ),
        ],
        {turn: -18},
      ),
    ],
    [at(0, 0, [star(36, hole)], {turn: -18})],
  ),
  fallowmere_student_assembly: plain([
    {path: 'M0 -106L100 -52H-100Z', fill: violet, line: violet, width: 18},
    box(-84, -26, 30, 88, 10, violet),
    box(-15, -26, 30, 88, 10, violet),
    box(54, -26, 30, 88, 10, violet),
    box(-110, 76, 220, 32, 16, violet),
  ]),
  pbisRewardsLogo: plain(
    [
      area('M-62 20L-84 112Q-86 124 -74 118L-44 102L-20 122Q-12 126 -10 116L6 40Z', violet),
      area('M62 20L84 112Q86 124 74 118L44 102L20 122Q12 126 10 116L-6 40Z', violet),
      disc(0, -36, 84, violet),
    ],
    [at(0, -36, [star(44, hole)])],
  ),

  'montessori-compass-logo-circle': badge(lilac, [
    box(-62, 24, 124, 40, 10, violet),
    box(-44, -18, 88, 38, 10, orange),
    box(-26, -60, 52, 38, 10, yellow),
  ]),
  'powerschool-logo-p': badge(deepViolet, [
    area('M-46 -4V36Q0 66 46 36V-4Z', lilac),
    {path: 'M0 -56L82 -18L0 20L-82 -18Z', fill: white, line: white, width: 10},
    line('M70 -14V34', yellow, 10),
    disc(70, 42, 11, yellow),
  ]),
  'procare-logo-circles': badge(orange, [at(0, 6, [area(heart, white)], {scale: 1.05})]),
  'schoolcues-logo-circle': badge(yellow, [
    disc(0, 56, 17, deepViolet),
    area(
      'M0 -74C38 -74 52 -46 52 -14C52 14 60 26 72 38Q78 50 64 50H-64Q-78 50 -72 38C-60 26 -52 14 -52 -14C-52 -46 -38 -74 0 -74Z',
      deepViolet,
    ),
  ]),
  'schoology-logo-s': badge(violet, [
    area('M-6 -42C-26 -58 -54 -60 -76 -54V44C-54 38 -26 40 -6 56Z', white),
    area('M6 -42C26 -58 54 -60 76 -54V44C54 38 26 40 6 56Z', lilac),
  ]),
  'tuio-pay-logo': badge(green, [
    box(-74, -50, 148, 100, 18, deepViolet),
    box(-74, -26, 148, 24, 0, white),
    box(-56, 18, 44, 14, 7, yellow),
  ]),
  quickbooks: badge(softViolet, [
    box(-52, -72, 104, 144, 20, white),
    box(-34, -54, 68, 32, 8, deepViolet),
    ...[0, 1, 2].flatMap(column =>
      [0, 1, 2].map(row => disc(-26 + column * 26, -2 + row * 26, 9, row === 2 && column === 2 ? orange : softViolet)),
    ),
  ]),
  'bloomz-logo-b': badge(coral, [
    box(-62, -54, 124, 118, 20, white),
    area('M-42 -54H42A20 20 0 0 1 62 -34V-20H-62V-34A20 20 0 0 1 -42 -54Z', yellow),
    line('M-30 -70V-46M30 -70V-46', white, 14),
    line('M-26 20L-6 40L30 2', red, 15),
  ]),
  'classdojo-logo-character': badge(green, [at(0, 4, [star(74, white)])]),
  'brightwheel-logo-circle': badge(violet, [
    {path: 'M-50 -6V56H50V-6L0 -48Z', fill: white, line: white, width: 14},
    line('M-74 0L0 -62L74 0', yellow, 18),
    at(0, 24, [area(heart, orange)], {scale: 0.42}),
  ]),
}
