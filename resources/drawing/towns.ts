/*
 * Draws the pictures of the demo towns, plus a photo of chicks and a logo. `background` gives each
 * town the same size and a sky with three colours, and the town adds its shapes on top. These are
 * listed from far to near, and much depends on that order: hills hide the feet of buildings, and a
 * boat hides the lower part of its rowers. Small helpers such as `pine` and `house` have their
 * foot at 0, 0, so the place given to `at` is the point where they touch the ground.
 */
import {ice, white} from './colours.ts'
import {type Drawing, drawing, squareDrawing} from './drawing.ts'
import {otterFace, swimmingOtter} from './school.ts'
import {area, at, box, disc, line, oval, type Shape, svg} from './shapes.ts'

/** Background of a demo app's home screen: a calm sky behind the tiles, and the place itself below. */
function background(sky: [top: string, middle: string, low: string], shapes: Shape[]): Drawing {
  // The offsets belong to the three colours by index. On a height of 1620 the middle colour is
  // reached at y 891 and the low one at about 1231. Below that the sky keeps the low colour,
  // mostly behind the land.
  const stops = sky.map((colour, n) => `<stop offset="${[0, 0.55, 0.76][n]}" stop-color="${colour}"/>`)
  // The gradient has to be in the same SVG as the box that it fills through `url(#sky)`. That box
  // comes first, so the sky is behind everything. The id is the same for all towns, so two of them
  // need separate documents to keep their own colours.
  return {
    width: 810,
    height: 1620,
    view: [0, 0, 810, 1620],
    svg: `<linearGradient id="sky" x2="0" y2="1">${stops.join('')}</linearGradient>
      ${svg([box(0, 0, 810, 1620, 0, 'url(#sky)'), ...shapes])}`,
  }
}

const wood = {light: '#c98d5e', middle: '#a56a41', dark: '#7a4a2e'}
const lamp = '#ffe3a1'

/** The trunk stands at 0, 0. */
const pine = (colour: string): Shape[] => [
  box(-8, -30, 16, 34, 4, wood.dark),
  area('M-52 -26L0 -120L52 -26Z', colour),
  area('M-42 -76L0 -160L42 -76Z', colour),
  area('M-30 -126L0 -194L30 -126Z', colour),
]

/**
 * Stands on y 0, with the door in the middle. The roof sticks out 18 on each side and rises by
 * 0.55 of the width: for 120 by 64 its top is at -130. The windows are centred at 0.3 of the
 * width, here from 24 to 48 on the right, clear of the door, which ends at 13. Below a width of
 * about 84 they would run into the door.
 */
const house = (width: number, height: number, wall: string, roof: string): Shape[] => [
  box(-width / 2, -height, width, height, 0, wall),
  area(`M${-width / 2 - 18} ${-height}L0 ${-height - width * 0.55}L${width / 2 + 18} ${-height}Z`, roof),
  box(-13, -48, 26, 48, 13, lamp),
  ...[-1, 1].map(side => box(side * width * 0.3 - 12, -height + 22, 24, 26, 4, lamp)),
]

/**
 * The near hill and the creek come after the school and the pines, and the bridge after the creek
 * that it crosses. The otters and reeds are in front of all that. The reeds start at y 1620, the
 * bottom edge, so they seem to grow from outside the picture.
 */
const otterCreek = background(
  ['#123f45', '#2a8288', '#e2bd83'],
  [
    area('M0 1170Q190 1060 420 1130T810 1060V1620H0Z', '#2f8a86'),
    at(640, 1140, pine('#1d5f5c'), {scale: 0.8}),
    at(730, 1130, pine('#236b67')),
    at(70, 1190, pine('#236b67'), {scale: 0.9}),
    // The school with its bell.
    at(250, 1220, [
      box(-120, -110, 240, 110, 0, '#e8a64f'),
      area('M-140 -110L-100 -170H100L140 -110Z', '#7b3f32'),
      box(-28, -226, 56, 70, 0, '#e8a64f'),
      area('M-42 -226L0 -282L42 -226Z', '#7b3f32'),
      area('M-14 -176Q-14 -206 0 -208Q14 -206 14 -176L20 -168H-20Z', lamp),
      box(-16, -62, 32, 62, 16, lamp),
      ...[-90, -54, 36, 72].map(x => box(x, -78, 22, 30, 4, lamp)),
    ]),
    area('M0 1250Q260 1190 520 1260T810 1210V1620H0Z', '#1d6467'),
    area('M560 1250Q430 1330 500 1410Q560 1500 250 1620H810V1500Q620 1400 650 1330Q670 1290 640 1248Z', '#6cc3cb'),
    line('M520 1470Q560 1455 600 1470M430 1560Q480 1542 530 1560M640 1570Q680 1555 720 1570', '#c9edf0', 7, 0.7),
    // The footbridge.
    line('M400 1380Q560 1290 740 1380', wood.middle, 26),
    line('M400 1320Q560 1230 740 1320', wood.light, 12),
    ...[400, 485, 570, 655, 740].map((x, n) => {
      // The feet of the posts follow the curve of the deck, which is at y 1335 in its middle,
      // where the post has 1334. A post is 66 high and so ends near the rail, at 1275 there.
      // Change the deck, the rail and these numbers together.
      const y = [1384, 1348, 1334, 1346, 1384][n] ?? 0
      return line(`M${x} ${y}V${y - 66}`, wood.light, 12)
    }),
    at(560, 1500, swimmingOtter, {scale: 0.9}),
    at(420, 1580, swimmingOtter, {scale: 1.1}),
    ...[40, 74, 110, 760].map((x, n) => line(`M${x} 1620Q${x - 8} 1540 ${x + 12} ${1470 + n * 14}`, '#123f45', 9)),
    ...[52, 86, 122, 772].map((x, n) => oval(x, 1462 + n * 14, 10, 28, wood.dark)),
  ],
)

/**
 * Sits with the lower edge of the body just above y 0. The oar reaches 150 to the right and down
 * to y 46, so it needs a boat drawn over it to look right.
 */
const rower = (shirt: string): Shape[] => [
  line('M30 -8L150 46', wood.middle, 7),
  box(-20, -52, 38, 50, 16, shirt),
  line('M0 -34L44 -14', shirt, 13),
  disc(2, -72, 20, '#b9794f'),
]

/**
 * The sun and its reflection share the middle x 590: the light on the water runs from 494 to 686
 * at the top and from 420 to 760 at the bottom. The boat is drawn after the rowers. Its upper edge
 * is at y 1410 and their bodies end at 1418, so they sit inside it, and only the tips of the oars,
 * at 1466, show below.
 */
const riverbend = background(
  ['#3d3358', '#a05558', '#ffc95c'],
  [
    disc(590, 1110, 96, '#ffeeb0'),
    area('M0 1150Q180 1080 400 1140T810 1110V1300H0Z', '#6d4658'),
    ...[60, 150, 250].map((x, n) => at(x, 1160 - n * 8, pine('#493450'), {scale: 0.7})),
    at(690, 1170, house(120, 64, '#f0d9b8', '#493450'), {scale: 0.95}),
    box(0, 1200, 810, 420, 0, '#3f6f93'),
    area('M494 1200H686L760 1620H420Z', '#fff6d6', 0.28),
    line('M60 1290H190M330 1250H420M620 1330H760M40 1530H160M560 1560H700', '#cfe8ef', 8, 0.6),
    ...['#b8492a', '#24523f', '#5b59d6', '#b8492a'].map((shirt, n) => at(190 + n * 112, 1420, rower(shirt))),
    area('M70 1410H740L700 1448Q400 1470 120 1448Z', '#fbf7ea'),
    line('M84 1424H724', '#b8492a', 7),
  ],
)

/**
 * Most buildings stand at y 1240, slightly below the crest of the near hill, which is at about
 * 1226 for x 120. The hill is drawn later and hides their feet. The three ferns start at the
 * bottom edge. Each has five pairs of leaves that get shorter towards the top: the left tip moves
 * from -66 to -26, the right one from 74 to 38.
 */
const fernwood = background(
  ['#1f304b', '#3d5a80', '#d49a7c'],
  [
    // The moon is between the two columns of tiles.
    area('M405 280A46 46 0 1 0 445 348.7A40 40 0 0 1 405 280Z', '#f6ecd0', 0.85),
    ...[90, 210, 330, 480, 560, 740].map((x, n) => disc(x, [420, 260, 520, 190, 470, 560][n] ?? 0, 3, '#f6ecd0', 0.7)),
    area('M0 1160Q200 1050 400 1110T810 1040V1620H0Z', '#35506f'),
    at(120, 1240, house(150, 110, '#c9725a', '#4a3246')),
    at(610, 1240, house(170, 120, '#d9a05b', '#4a3246')),
    at(380, 1240, [
      box(-110, -120, 220, 120, 0, '#e8dcc4'),
      area('M-130 -120L-96 -186H96L130 -120Z', '#5b3a4e'),
      box(-34, -266, 68, 266, 0, '#f3e9d2'),
      area('M-46 -266L0 -360L46 -266Z', '#5b3a4e'),
      disc(0, -222, 20, lamp),
      box(-16, -58, 32, 58, 16, lamp),
      ...[-84, 60].map(x => box(x, -84, 24, 40, 12, lamp)),
    ]),
    at(745, 1270, house(120, 90, '#7f93ad', '#3a2c40')),
    area('M0 1240Q240 1200 480 1250T810 1230V1620H0Z', '#294058'),
    area('M350 1248Q300 1400 150 1620H420Q420 1400 410 1248Z', '#c8b18c'),
    ...[
      [60, 1620, -8],
      [560, 1620, 4],
      [700, 1630, 14],
    ].map(([x = 0, y = 0, turn]) =>
      at(
        x,
        y,
        [
          line('M0 0Q-6 -110 26 -210', '#7fae7a', 9),
          ...[0, 1, 2, 3, 4].flatMap(n => [
            line(`M${n * 3} ${-40 - n * 36}Q-40 ${-60 - n * 36} ${-66 + n * 10} ${-30 - n * 38}`, '#7fae7a', 13),
            line(`M${n * 3} ${-40 - n * 36}Q44 ${-66 - n * 36} ${74 - n * 9} ${-40 - n * 38}`, '#7fae7a', 13),
          ]),
        ],
        {turn},
      ),
    ),
  ],
)

/**
 * `side` is -1 for the left edge of the picture and 1 for the right. The folds are drawn from the
 * widest to the narrowest, each over the one before, so a strip of every fold stays visible.
 */
const curtain = (side: 1 | -1): Shape =>
  at(side < 0 ? 0 : 810, 0, [
    ...[0, 1, 2, 3].map((n): Shape => {
      // Distances from the edge, with the sign turned so that both curtains grow inwards. For the
      // left one, n = 0 gives 150 at the top and bottom and a control point at 104, which narrows
      // the fold to 127 in the middle.
      const [far, near] = [-side * (150 - n * 38), -side * (104 - n * 38)]
      return area(`M0 0H${far}Q${near} 700 ${far} 1420H0Z`, ['#7d2f52', '#963f64', '#7d2f52', '#963f64'][n] ?? '')
    }),
  ])

/**
 * The red stripes of the lighthouse follow the slope of its sides, so their corners depend on the
 * tower's outline. The string ends at 250, 1030, just above the middle of the gull. The curtains
 * come last and cover the ends of the stage floor, which starts at y 1400, as they hang down to
 * 1420.
 */
const oldMill = background(
  ['#2c0c1f', '#5a2040', '#8a4560'],
  [
    area('M330 0H480L700 1440H110Z', '#ffe3a1', 0.1),
    box(0, 1400, 810, 220, 0, wood.middle),
    line('M0 1400H810M0 1470H810M0 1550H810', wood.dark, 6),
    oval(405, 1470, 250, 44, lamp, 0.45),
    // The scenery of a play: a lighthouse made of cardboard, and a gull that hangs on a string.
    area('M340 1460L366 1130H444L470 1460Z', '#f6efe2'),
    area('M361 1200L355 1270H455L449 1200Z', '#c8442f'),
    area('M350 1340L344 1410H466L460 1340Z', '#c8442f'),
    box(352, 1116, 106, 16, 4, '#4a2436'),
    box(372, 1062, 66, 56, 6, lamp),
    area('M360 1064L405 1016L450 1064Z', '#c8442f'),
    area('M438 1076L640 1030V1140Z', lamp, 0.35),
    line('M250 0V1030', '#d9b8c6', 2, 0.6),
    line('M196 1046Q224 1012 250 1042Q276 1012 304 1046', '#f6efe2', 12),
    curtain(-1),
    curtain(1),
  ],
)

/**
 * The road starts at 470, 1180, the point where the building stands, and so leads from its door.
 * It ends at y 1640, beyond the picture, so its round end is not visible.
 */
const fallowmere = background(
  ['#3f121b', '#7a2e3a', '#eab27f'],
  [
    area('M0 1200Q120 1120 260 1170T810 1130V1620H0Z', '#8d4a45'),
    at(470, 1180, [
      box(-190, -110, 380, 110, 0, '#e6cda9'),
      area('M-206 -110H206L180 -146H-180Z', '#5a2a2e'),
      box(-42, -260, 84, 260, 0, '#f0dcbb'),
      area('M-56 -260L0 -340L56 -260Z', '#5a2a2e'),
      disc(0, -212, 24, '#fff8e8'),
      line('M0 -226V-212L10 -206', '#5a2a2e', 5),
      box(-18, -66, 36, 66, 18, lamp),
      ...[-164, -122, -80, 58, 100, 142].map(x => box(x, -84, 22, 50, 11, lamp)),
    ]),
    area('M0 1420Q200 1190 470 1176T810 1260V1620H0Z', '#5d3b36'),
    line('M470 1180Q340 1250 430 1320T360 1440T470 1640', '#d9bd93', 30),
    at(170, 1400, pine('#43302c')),
    at(250, 1430, pine('#4d3732'), {scale: 0.8}),
    at(690, 1380, pine('#43302c'), {scale: 1.1}),
  ],
)

/** Beans on poles. */
const beans = (height: number): Shape[] => [
  line(`M-46 0L0 ${-height}L46 0M0 0V${-height - 20}`, wood.light, 8),
  ...Array.from({length: Math.floor(height / 34)}, (_, n) => {
    // Leaves climb in steps of 34 and change sides. The distance from the middle shrinks with the
    // height, as the poles lean together: for a height of 260 there are seven leaves, from x -34
    // at the bottom to about -10 at the top. A height below 34 gives none.
    const [y, x] = [-24 - n * 34, (n % 2 ? 1 : -1) * (34 - (n * 34 * 30) / height)]
    return at(x, y, [oval(0, 0, 24, 13, n % 3 ? '#7fa83e' : '#93bd4c')], {turn: n % 2 ? 28 : -28})
  }),
  ...[0.3, 0.55, 0.8].map((part, n) => disc(n % 2 ? 14 : -12, -height * part, 8, '#e8695a')),
]

/**
 * Beans further back are shorter and stand higher in the picture, which gives depth: 260 high at y
 * 1330, then 214 at 1316 and 168 at 1302. The furrows are 90 apart, the same step as the rows of
 * flowers, so change both together.
 */
const larkspur = background(
  ['#34421a', '#5a6f2c', '#ead98f'],
  [
    area('M0 1180Q220 1110 430 1160T810 1120V1620H0Z', '#7c9440'),
    at(590, 1200, [
      box(-130, -96, 260, 96, 0, '#f4ead0'),
      area('M-150 -96L-112 -160H112L150 -96Z', '#8a4f38'),
      box(-20, -66, 40, 66, 20, '#6f86c9'),
      ...[-98, -62, 44, 80].map(x => box(x, -74, 24, 32, 4, lamp)),
    ]),
    area('M0 1230Q260 1190 520 1240T810 1210V1620H0Z', '#566b28'),
    ...[90, 200, 310].map((x, n) => at(x, 1330 - n * 14, beans(260 - n * 46))),
    ...[0, 1, 2].map(row =>
      area(
        `M0 ${1360 + row * 90}Q400 ${1330 + row * 90} 810 ${1370 + row * 90}V${1404 + row * 90}Q400 ${1366 + row * 90} 0 ${1394 + row * 90}Z`,
        '#6b4a30',
      ),
    ),
    ...Array.from({length: 18}, (_, n) => {
      // Three rows of six. Every second column is 20 further to the right; as six is even, the
      // columns still line up from row to row. The last flower, n = 17, is at 760, 1552.
      const [x, y] = [60 + (n % 6) * 136 + (n % 2) * 20, 1372 + Math.floor(n / 6) * 90]
      // The middle petal is 10 higher than the outer two, and each third flower has the lighter
      // colour.
      return at(x, y, [
        line('M0 0V-40', '#93bd4c', 6),
        ...[-16, 0, 16].map(side => oval(side / 2, -40 - (side ? 0 : 10), 9, 13, n % 3 ? '#7d8fe0' : '#c9b8f2')),
      ])
    }),
  ],
)

/**
 * The snow repeats the two summits, 450, 820 and 150, 960, and its outer corners lie on the slopes
 * of the mountains. If the ridge moves, the snow has to move with it. The two ski tracks are one
 * curve drawn twice, the second 20 to the right and 2 lower.
 */
const ridgecombe = background(
  ['#0a1a27', '#1d4a63', '#f0b58c'],
  [
    ...[90, 230, 380, 520, 700].map((x, n) => disc(x, [260, 420, 190, 500, 330][n] ?? 0, 3, white, 0.7)),
    area('M0 1150L150 960L270 1080L450 820L640 1070L730 980L810 1060V1620H0Z', '#3f6f86'),
    area('M450 820L520 912L478 940L450 912L418 952L386 912ZM150 960L196 1006L160 1030L132 1008L112 1008Z', white),
    area('M0 1230Q220 1120 460 1180T810 1150V1620H0Z', '#dcebf0'),
    area('M0 1380Q300 1260 810 1400V1620H0Z', '#f6fafb'),
    line('M700 1170Q560 1230 640 1300T420 1440T300 1620M720 1172Q580 1232 660 1302T440 1442T320 1622', '#9fc0cd', 6),
    ...[60, 140, 250, 740].map((x, n) => at(x, 1290 + (n % 2) * 40, pine('#1d4a5c'), {scale: 0.9 - (n % 2) * 0.2})),
    // The climber is above the buttons of the welcome screen.
    at(
      616,
      1228,
      [
        line('M-30 40L40 16M-6 44L62 22', '#122c3e', 6),
        line('M4 30L16 -6M26 26L16 -6M16 -8L24 -46', '#b8492a', 14),
        line('M22 -36L54 -22M54 -22L60 18', '#122c3e', 5),
        disc(28, -62, 14, '#efb98d'),
        area('M14 -64A15 15 0 0 1 43 -66Z', '#5b59d6'),
      ],
      {scale: 0.85},
    ),
  ],
)

/**
 * Looks to the right. The legs come before the body, which hides their upper ends. In `chicks` the
 * back row has five at a scale of 0.86 and is drawn first, so the six in front can overlap it.
 */
const chick: Shape[] = [
  oval(0, 46, 44, 10, '#b98a4b', 0.5),
  line('M-12 34V48M12 34V48', '#e08a2e', 6),
  disc(0, 6, 38, '#ffd84d'),
  disc(6, -32, 26, '#ffe06e'),
  area('M-36 -2Q-52 16 -22 24Q-14 6 -36 -2Z', '#f2c232'),
  disc(14, -38, 4, '#4a3028'),
  area('M28 -36L46 -28L28 -22Z', '#e08a2e'),
]

/** Eleven chicks under a heat lamp. */
const chicks = drawing(800, 500, [
  box(0, 0, 800, 500, 0, '#f3d9b1'),
  area('M400 -20L720 500H80Z', '#fff1c9', 0.7),
  line('M400 0V40', '#7a4a2e', 8),
  area('M340 92Q344 36 400 34Q456 36 460 92Z', '#c8442f'),
  disc(400, 94, 18, '#fff8e0'),
  area('M0 330Q200 296 400 316T800 310V500H0Z', '#e2b46a'),
  ...[40, 150, 260, 380, 500, 610, 720].map((x, n) =>
    line(`M${x} ${440 + (n % 3) * 14}l44 -12M${x + 20} ${470 - (n % 2) * 20}l38 10`, '#cf9a4c', 6),
  ),
  ...[140, 262, 384, 506, 640].map((x, n) => at(x, 322 + (n % 2) * 14, chick, {scale: 0.86, turn: n * 3 - 6})),
  ...[90, 212, 330, 452, 570, 698].map((x, n) => at(x, 416 + (n % 2) * 16, chick, {turn: 6 - n * 2})),
])

/**
 * The three discs leave a dark ring between the radii 98 and 104. The lower wave is shorter, 38 to
 * each side instead of 56, because the circle is only about 56 wide on each side at y 80 and the
 * round ends need room too.
 */
const otterLogo = squareDrawing(
  512,
  [
    disc(0, 0, 116, ice.light),
    disc(0, 0, 104, ice.dark),
    disc(0, 0, 98, ice.light),
    at(0, -6, otterFace),
    ...[64, 80].map((y, n) =>
      line(
        `M${-56 + n * 18} ${y}Q${-42 + n * 14} ${y - 12} ${-28 + n * 9} ${y}T0 ${y}T${28 - n * 9} ${y}T${56 - n * 18} ${y}`,
        ice.dark,
        6,
      ),
    ),
  ],
  {side: 240},
)

/** Pictures of the demo data, by file name. */
export const demoPictures: Record<string, Drawing> = {
  chicks,
  otterLogo,
  otterCreek,
  riverbend,
  fernwood,
  oldMill,
  fallowmere,
  larkspur,
  ridgecombe,
}
