import {type Drawing, drawing} from '../drawing.ts'
import {animation, type Keyframes, type Point, sprite} from '../lottie.ts'
import {sway} from '../moves.ts'
import {area, at, disc, line, type Shape} from '../shapes.ts'

const [width, height] = [1080, 2100]
const colour = '#cfe6f7'
const frames = 300

/** Repeats the shapes around the centre, like the arms of a snow crystal. */
const arms = (shapes: Shape[], count = 6) =>
  Array.from({length: count}, (_, n) => at(0, 0, shapes, {turn: (n * 360) / count}))
const maxColours = 12
const big = (shapes: Shape[]) => drawing(64, 64, [at(32, 32, shapes)], maxColours)
const small = (shapes: Shape[]) => drawing(32, 32, [at(16, 16, shapes)], maxColours)

type Drawings = [Drawing, ...Drawing[]]

const crystals: Drawings = [
  big(arms([line('M0 0V-28M-8 -24L0 -16L8 -24', colour, 5)])),
  big(arms([line('M0 0V-22M-7 -14L0 -8L7 -14', colour, 4), disc(0, -27, 4, colour)])),
  big([...arms([line('M0 -8V-28M-6 -20H6', colour, 4)]), disc(0, 0, 8, colour)]),
  big(arms([area('M0 0Q9 -14 0 -30Q-9 -14 0 0Z', colour)])),
]
const flakes: Drawings = [
  small([disc(0, 0, 13, colour)]),
  small([disc(0, 0, 10, colour)]),
  small([disc(0, 0, 7, colour)]),
  small([disc(0, 0, 10, colour, 0.6)]),
  small([disc(0, 0, 14, colour, 0.5)]),
  small(arms([line('M0 0V-12', colour, 3)])),
  small(arms([line('M0 0V-12', colour, 4)], 8)),
]

const pick = (drawings: Drawings, n: number) => drawings[n % drawings.length] ?? drawings[0]

/**
 * The flakes fall in groups, called clouds. On their way down, all clouds move through the same stages. This list has
 * the horizontal position at each stage. There are as many clouds as stages, and each cloud starts at a different one.
 */
const horizontalPositions = [0, 70, -40, 50, -60, 40]
const stageCount = horizontalPositions.length
const framesPerStage = frames / stageCount
const top = -620
const heightOfStage = (height - 2 * top) / stageCount

/** Keyframes of a cloud that starts at this stage. After the last stage, the cloud jumps from the bottom to the top. */
function falling(firstStage: number): Keyframes<Point> {
  const keyframes: Keyframes<Point> = {}
  for (let n = 0; n <= stageCount; n++) {
    const stage = (firstStage + n) % stageCount
    if (stage === 0 && n > 0) keyframes[n * framesPerStage - 1] = [0, top + stageCount * heightOfStage]
    if (stage > 0 || n < stageCount) {
      keyframes[n * framesPerStage] = [horizontalPositions[stage] ?? 0, top + stage * heightOfStage]
    }
  }
  return keyframes
}

const flakesPerCloud = 14

export const snow = animation(
  {name: 'snow', width, height, frames, version: '5.5.8'},
  horizontalPositions.flatMap((_, cloud) => {
    // A crystal in the middle of the cloud. The other flakes are attached to it.
    const centre = `cloud ${cloud + 1}`
    return [
      sprite(centre, pick(crystals, cloud), {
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
        return sprite(`flake ${cloud + 1}.${n + 1}`, pick(isCrystal ? crystals : flakes, n + cloud), {
          parent: centre,
          position: [32 + x - side / 2, 32 + y - side / 2],
          pivot: [side / 2, side / 2],
          ...(isCrystal ? {turn: {0: 0, [frames]: n % 2 ? 120 : -120}} : {}),
        })
      }),
    ]
  }),
)
