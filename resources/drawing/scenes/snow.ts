import {type Drawing, drawing} from '../drawing.ts'
import {animation, type Keys, type Point, sprite} from '../lottie.ts'
import {sway} from '../moves.ts'
import {area, at, disc, line, type Shape} from '../shapes.ts'

const [width, height] = [1080, 2100]
const colour = '#cfe6f7'
const frames = 300

const arms = (shapes: Shape[], count = 6) =>
  Array.from({length: count}, (_, n) => at(0, 0, shapes, {turn: (n * 360) / count}))
const big = (shapes: Shape[]) => drawing(64, 64, [at(32, 32, shapes)], 12)
const small = (shapes: Shape[]) => drawing(32, 32, [at(16, 16, shapes)], 12)

type Kinds = [Drawing, ...Drawing[]]

const crystals: Kinds = [
  big(arms([line('M0 0V-28M-8 -24L0 -16L8 -24', colour, 5)])),
  big(arms([line('M0 0V-22M-7 -14L0 -8L7 -14', colour, 4), disc(0, -27, 4, colour)])),
  big([...arms([line('M0 -8V-28M-6 -20H6', colour, 4)]), disc(0, 0, 8, colour)]),
  big(arms([area('M0 0Q9 -14 0 -30Q-9 -14 0 0Z', colour)])),
]
const flakes: Kinds = [
  small([disc(0, 0, 13, colour)]),
  small([disc(0, 0, 10, colour)]),
  small([disc(0, 0, 7, colour)]),
  small([disc(0, 0, 10, colour, 0.6)]),
  small([disc(0, 0, 14, colour, 0.5)]),
  small(arms([line('M0 0V-12', colour, 3)])),
  small(arms([line('M0 0V-12', colour, 4)], 8)),
]

const kind = (kinds: Kinds, n: number) => kinds[n % kinds.length] ?? kinds[0]

/**
 * The flakes fall in groups, called clouds. These are the sideways positions of a cloud on its way down. There are as
 * many positions as clouds, so that one cloud is always at each of them.
 */
const sways = [0, 70, -40, 50, -60, 40]
const clouds = sways.length
const step = frames / clouds
const top = -620
const fall = (height - 2 * top) / clouds

/** Keyframes of a cloud that starts `ahead` positions further down. From the bottom, it jumps back to the top. */
function falling(ahead: number): Keys<Point> {
  const keys: Keys<Point> = {}
  for (let n = 0; n <= clouds; n++) {
    const spot = (ahead + n) % clouds
    if (spot === 0 && n > 0) keys[n * step - 1] = [0, top + clouds * fall]
    if (spot > 0 || n < clouds) keys[n * step] = [sways[spot] ?? 0, top + spot * fall]
  }
  return keys
}

const flakesPerCloud = 14

export const snow = animation(
  {name: 'snow', width, height, frames, version: '5.5.8'},
  sways.flatMap((_, cloud) => {
    const lead = `cloud ${cloud + 1}`
    return [
      sprite(lead, kind(crystals, cloud), {
        position: [width / 2 - 32, -32],
        pivot: [32, 32],
        shift: falling(cloud),
        turn: sway(frames, cloud % 2 ? 5 : -5, cloud % 2 ? -5 : 5),
        scale: sway(frames, 100, 112),
        ease: [0.33, 0.22, 0.67, 0.78],
      }),
      ...Array.from({length: flakesPerCloud}, (_, n) => {
        const isCrystal = n % 5 === 2
        const side = isCrystal ? 64 : 32
        const x = ((n * 397 + cloud * 151) % 1060) - 530
        const y = (n * 1000) / flakesPerCloud - 500 + ((n * 131 + cloud * 47) % 60)
        return sprite(`flake ${cloud + 1}.${n + 1}`, kind(isCrystal ? crystals : flakes, n + cloud), {
          parent: lead,
          position: [32 + x - side / 2, 32 + y - side / 2],
          pivot: [side / 2, side / 2],
          ...(isCrystal ? {turn: {0: 0, [frames]: n % 2 ? 120 : -120}} : {}),
        })
      }),
    ]
  }),
)
