/*
 * Builds the pictures of the app from code and collects them under the names by which they are
 * looked up. Shapes are composed in plain coordinates, and later shapes are painted over earlier
 * ones, so the order within a list matters. Logos take a separate path: they come as finished SVG
 * with a width, and a view is cut around them. The constants are computed as the module loads, so
 * helpers such as the centred lettering and the keyboard keys must stay above the pictures that
 * use them.
 */
import {cardboard, coral, deepViolet, green, lilac, mist, orange, softViolet, violet, white, yellow} from './colours.ts'
import {type Drawing, drawing} from './drawing.ts'
import {friend} from './friends.ts'
import {word} from './letters.ts'
import {
  campusMark,
  k12,
  type Mark,
  plus,
  ridgecombe,
  sideBySide,
  textMark,
  vantiloEmblem,
  vantiloWordMark,
  wrenfield,
} from './marks.ts'
import {area, at, box, disc, line, oval, type Shape, svg} from './shapes.ts'
import {boxFront, check, coin, phone, school, text} from './things.ts'

/** Renders a logo with a height of `height` pixels. Its lower-case letters reach from y = 0 to 100. */
function mark({svg, width}: Mark, height = 291, [top, bottom] = [-76, 118]): Drawing {
  // The view leaves 2 units free on the left and right, and one scale applies to both directions.
  // With the default band from -76 to 118, 194 units become 291 pixels, or 1.5 pixels per unit, so
  // a logo 596 units wide gets (596 + 4) * 1.5 = 900 pixels.
  const view: Drawing['view'] = [-2, top, width + 4, bottom - top]
  return {width: Math.round(((width + 4) * height) / (bottom - top)), height, view, svg}
}

/**
 * Coordinates are relative to the phone's centre. The sign is painted on the shelf and must
 * contrast with its colour. The three previews start at -92, -28 and 36 and are 56 wide, so they
 * end at 92, flush with the button. The fallback to mist is never used, as n stays between 0 and
 * 2.
 */
const storePage = (shelf: string, button: string, sign: Shape[]): Shape[] =>
  phone([
    area('M-114 -202A32 32 0 0 1 -82 -234H82A32 32 0 0 1 114 -202V-110H-114Z', shelf),
    at(0, -158, sign),
    at(-56, -48, vantiloEmblem(), {scale: 0.27}),
    ...text(-6, -74, [92, 64], softViolet, 13),
    ...[0, 1, 2, 3, 4].map(n => disc(n * 18, -20, 6, orange)),
    box(-92, 12, 184, 46, 23, button),
    line('M0 22V42M-9 34L0 43L9 34', white, 7),
    ...[0, 1, 2].map(n => box(-92 + n * 64, 82, 56, 96, 14, [mist, lilac, mist][n] ?? mist)),
    ...text(-92, 196, [150], mist, 13),
  ])

/**
 * Drawn around 0, 0, where the store page places its sign. The ends of the handle reach y = -8,
 * inside the bag that starts at -14, so no gap shows between them.
 */
const bag: Shape[] = [
  box(-26, -14, 52, 44, 10, white),
  {path: 'M-12 -8V-18A12 12 0 0 1 12 -18V-8', line: white, width: 7},
]
/**
 * The orange dot passes for a hole because the tag is shown on an orange shelf. Change both
 * colours together.
 */
const tag: Shape[] = [
  at(0, 4, [{path: 'M-24 -20H8L30 4L8 28H-24Z', fill: white, line: white, width: 10}, disc(10, 4, 6, orange)]),
]

/**
 * The phones stand 218 units to either side of the middle at x = 520 and turn by opposite angles,
 * which keeps the picture balanced.
 */
const demoOnAppStores = drawing(1040, 860, [
  oval(520, 800, 460, 44, mist),
  disc(54, 190, 18, yellow),
  disc(1000, 160, 24, lilac),
  disc(1000, 640, 14, green),
  at(302, 420, storePage(violet, violet, bag), {scale: 1.42, turn: -5}),
  at(738, 424, storePage(orange, green, tag), {scale: 1.42, turn: 5}),
])

/**
 * The rows in the phone are 68 high and 84 apart, which leaves gaps of 16. The first two get a
 * check and the third a plain disc, as a payment still open. The curve comes before the coins so
 * that they cover it.
 */
const payments = drawing(1200, 811, [
  oval(600, 742, 560, 56, mist),
  at(250, 600, school(), {scale: 1.25}),
  at(
    950,
    430,
    [
      ...phone([
        area('M-114 -202A32 32 0 0 1 -82 -234H82A32 32 0 0 1 114 -202V-158H-114Z', violet),
        ...[0, 1, 2].flatMap((n): Shape[] => [
          box(-96, -136 + n * 84, 192, 68, 18, mist),
          disc(-66, -102 + n * 84, 18, [yellow, orange, softViolet][n] ?? yellow),
          ...text(-36, -118 + n * 84, [70, 46], softViolet, 10),
          at(70, -102 + n * 84, n < 2 ? check(green, 17) : [disc(0, 0, 17, lilac)]),
        ]),
        box(-96, 136, 192, 58, 29, green),
        line('M-14 164L-3 175L16 154', white, 9),
      ]),
    ],
    {scale: 1.3},
  ),
  {path: 'M360 330C440 180 620 130 760 210', line: lilac, width: 10},
  at(420, 252, coin(38)),
  at(545, 180, coin(46)),
  at(690, 184, coin(38)),
  at(560, 744, friend(orange, {height: 200}), {scale: 1.2}),
  at(690, 752, friend(yellow, {height: 130}), {scale: 1}),
])

/**
 * Painted from back to front: the inside, the rear flap, the front, then the side flaps, which
 * overlap the front. Strokes in the colour of the fill make a flap 5 units larger on each side.
 */
const boxOpen = drawing(600, 600, [
  oval(300, 528, 220, 24, mist),
  at(
    300,
    330,
    [
      area('M-150 -36L-104 -96H104L150 -36Z', cardboard.inside),
      {path: 'M-104 -96L-126 -158H126L104 -96Z', fill: cardboard.light, line: cardboard.light, width: 10},
      ...boxFront(),
      {path: 'M-146 -36L-222 8L-196 62L-146 24Z', fill: cardboard.light, line: cardboard.light, width: 10},
      {path: 'M146 -36L222 8L196 62L146 24Z', fill: cardboard.light, line: cardboard.light, width: 10},
    ],
    {scale: 1.18},
  ),
  disc(190, 92, 12, lilac),
  disc(300, 52, 16, yellow),
  disc(408, 96, 12, green),
])

/**
 * The tape comes after lid and box because it runs across both. It starts at y = 41, the upper
 * edge of the lid: 48 less half of the stroke of 14.
 */
const boxClosed = drawing(320, 320, [
  oval(160, 282, 124, 14, mist),
  {path: 'M60 92L88 48H232L260 92Z', fill: cardboard.light, line: cardboard.light, width: 14},
  box(48, 86, 224, 190, 16, cardboard.middle),
  area('M140 41H180L184 92V138L172 128L160 138L148 128L136 138V92Z', softViolet),
  at(160, 208, [
    disc(-26, -24, 10, cardboard.dark),
    disc(26, -24, 10, cardboard.dark),
    line('M-38 0C-26 22 -14 36 0 36S26 22 38 0', cardboard.dark, 14),
  ]),
])

/**
 * The goods come before the basket, which hides their lower ends. They reach down to y = 150 to
 * 162, while the basket starts at about 119, so none of them seems to float.
 */
const cart = drawing(320, 320, [
  oval(170, 286, 110, 12, mist),
  box(112, 62, 62, 90, 12, yellow),
  disc(212, 112, 38, coral),
  box(152, 92, 44, 70, 12, green),
  {path: 'M84 128H286L262 206H104Z', fill: violet, line: violet, width: 18},
  line('M128 148L136 190M168 148V190M208 148L204 190M246 148L236 190', softViolet, 9),
  line('M24 68H56Q66 68 69 78L106 232Q108 240 118 240H256', deepViolet, 16),
  disc(134, 268, 19, deepViolet),
  disc(134, 268, 7, white),
  disc(240, 268, 19, deepViolet),
  disc(240, 268, 7, white),
])

/**
 * Centres a word on x, while y is the top of its lower-case letters. A word 200 wide at scale 0.42
 * and x = 118 starts at 118 - 42 = 76. The weight is applied before scaling, so small words need a
 * larger one to look equally bold.
 */
const letters = (x: number, y: number, scale: number, content: string, colour: string, weight = 18): Shape => {
  const {shapes, width} = word(content, colour, {weight})
  return at(x - (width * scale) / 2, y, shapes, {scale})
}

/** A phone's lock screen. The app shows the preview of a push notification below the clock. */
const lockScreen = drawing(1352, 1210, [
  box(36, 10, 1280, 1500, 190, deepViolet),
  box(72, 46, 1208, 1440, 158, violet),
  area('M72 800C340 640 760 860 1280 690V1210H72Z', '#6664da'),
  area('M72 1010C420 860 860 1090 1280 930V1210H72Z', '#7371e0'),
  box(556, 88, 240, 50, 25, deepViolet),
  letters(676, 300, 0.5, 'monday', lilac, 15),
  letters(676, 500, 1.75, '10:08', white, 17),
])

/**
 * Centres each row on x = 341. Keys are 51 wide and 59 apart, so the row of ten runs from 50 to
 * 632 and the row of seven starts at 138.5.
 */
const keys = [10, 9, 7].flatMap((count, row) =>
  Array.from({length: count}, (_, n) => box(341 - count * 29.5 + n * 59 + 4, 952 + row * 82, 51, 66, 12, white)),
)

/**
 * A phone that shows text messages. The app places the preview of a message between 17.5 and 59.5 % of this picture's
 * height.
 */
const textScreen = drawing(683, 1345, [
  box(4, 4, 675, 1337, 112, deepViolet),
  box(26, 26, 631, 1293, 92, white),
  area('M26 118A92 92 0 0 1 118 26H565A92 92 0 0 1 657 118V216H26Z', mist),
  box(271, 46, 140, 30, 15, deepViolet),
  line('M92 126L72 146L92 166', violet, 11),
  disc(341, 134, 40, violet),
  at(341, 134, [
    disc(-12, -12, 5.5, yellow),
    disc(12, -12, 5.5, green),
    line('M-19 1C-13 13 -8 20 0 20S13 13 19 1', white, 9),
  ]),
  box(281, 188, 120, 13, 6.5, softViolet),
  box(60, 836, 480, 64, 32, mist),
  disc(590, 868, 32, green),
  line('M590 882V854M578 865L590 853L602 865', white, 8),
  area('M26 926H657V1227A92 92 0 0 1 565 1319H118A92 92 0 0 1 26 1227Z', lilac),
  ...keys,
  box(186, 1198, 310, 66, 14, white),
  box(110, 1198, 62, 66, 14, mist),
  box(510, 1198, 62, 66, 14, mist),
  box(241, 1292, 200, 10, 5, deepViolet),
])

/**
 * The origin is in the middle and a unit is 1.5 pixels. With half its stroke the outline reaches
 * 60.5 and 44.5, just inside the view's 64 and 48.
 */
const envelope: Drawing = {
  width: 192,
  height: 144,
  view: [-64, -48, 128, 96],
  svg: svg([
    {
      path: 'M-42 -40H42A14 14 0 0 1 56 -26V26A14 14 0 0 1 42 40H-42A14 14 0 0 1 -56 26V-26A14 14 0 0 1 -42 -40Z',
      line: white,
      width: 9,
    },
    line('M-50 -30L-8 6Q0 12 8 6L50 -30', white, 9),
  ]),
}

const days = ['m', 't', 'w', 't', 'f']
/**
 * Lunch at 11:30 is missing here on purpose: it is drawn separately, between the third and the
 * fourth row.
 */
const hours = ['8:30', '9:30', '10:30', '12:00', '1:00', '2:00']
const periodColours = [yellow, green, orange, lilac, coral, softViolet]

/**
 * Columns are 170 apart and 152 wide, so the lunch bar spans 4 * 170 + 152 = 832.
 */
const schedule = drawing(1110, 2300, [
  letters(555, 150, 1, 'schedule', violet, 24),
  ...days.map((day, n) => letters(330 + n * 170, 400, 0.6, day, softViolet, 22)),
  ...hours.flatMap((hour, row): Shape[] => {
    // Rows after the third move down by 140 to make room for lunch: its bar of 104 plus a gap of
    // 36. The third row ends at 1300, lunch fills 1336 to 1440 and the fourth row starts at 1476.
    const y = 520 + row * 272 + (row > 2 ? 140 : 0)
    return [
      letters(118, y + 88, 0.42, hour, softViolet, 20),
      ...days.flatMap((_, n) => {
        // Moves on by one period per row and by two per day, so the first row reads 1, 3, 5, 1, 3
        // and each day has all six periods once. The 6 must match the number of colours.
        const period = ((row + n * 2) % 6) + 1
        return [
          box(254 + n * 170, y, 152, 236, 34, periodColours[period - 1] ?? lilac),
          letters(330 + n * 170, y + 98, 0.56, String(period), deepViolet, 22),
        ]
      }),
    ]
  }),
  box(254, 1336, 832, 104, 34, mist),
  letters(670, 1372, 0.42, 'lunch', violet, 22),
  letters(118, 1372, 0.42, '11:30', softViolet, 20),
])

/**
 * The masks in the logos have fixed ids, so a logo must not contain the same masked mark twice.
 * The campus logo needs a taller band because its second line starts only at y = 172.
 */
export const pictures: Record<string, Drawing> = {
  vantiloLogoImage: mark(vantiloWordMark(white)),
  davevarAzarerLogoImage: mark(campusMark(white), 360, [-72, 350]),
  rirurivI12LogoImage: mark(sideBySide(56, vantiloWordMark(white), k12(white)), 300),
  vantiloWFLogoImage: mark(sideBySide(64, vantiloWordMark(violet), plus, wrenfield), 240),
  // Zarn is a website builder.
  vantiloZarnLogoImage: mark(sideBySide(64, vantiloWordMark(violet), plus, textMark('zarn', orange)), 240),
  wrenfieldLogoHorizontal: mark(wrenfield, 240),
  ridgecombeLogoBadge: {width: 320, height: 320, view: [-250, -250, 500, 500], svg: svg(ridgecombe())},
  demoOnAppStores,
  commercePaymentsSchools: payments,
  cardboardBoxOpen: boxOpen,
  cardboardBoxClosed: boxClosed,
  shoppingCart: cart,
  general_schedule: schedule,
  phoneLockScreen: lockScreen,
  phoneTextScreen: textScreen,
  envelope,
}
