import {animation, part} from '../lottie.ts'
import {area, disc, line, type Shape} from '../shapes.ts'

const [width, height] = [1080, 2100]
const colour = '#cfe6f7'

const crystal = (x: number, y: number, size: number) =>
  [0, 60, 120]
    .map(turn => [Math.cos((turn * Math.PI) / 180) * size, Math.sin((turn * Math.PI) / 180) * size] as const)
    .map(([across, down]) => `M${x - across} ${y - down}L${x + across} ${y + down}`)
    .join('')

/** One canvas of flakes. */
function flakes(count: number, size: number, shift: number): Shape[] {
  const places = Array.from({length: count}, (_, n) => {
    const [x, y] = [(n * 397 + shift) % width, Math.round((n * height) / count + ((n * 131) % 70))]
    return {x, y, radius: size + (n % 3) * (size / 3), isCrystal: n % 4 === 0}
  })
  const dots = places.filter(flake => !flake.isCrystal).map(({x, y, radius}) => disc(x, y, radius, colour).path)
  const crystals = places.filter(flake => flake.isCrystal).map(({x, y, radius}) => crystal(x, y, radius * 2))
  return [area(dots.join(''), colour), line(crystals.join(''), colour, size / 2)]
}

/** Falls past `times` while the loop lasts; as many copies follow it from above, so that there is no seam. */
const falling = (name: string, shapes: Shape[], times: number) =>
  Array.from({length: times + 1}, (_, copy) =>
    part(`${name} ${copy + 1}`, shapes, {
      shift: {0: [0, -copy * height], 300: [0, (times - copy) * height]},
      steady: true,
    }),
  )

export const snow = animation({name: 'snow', width, height, frames: 300}, [
  ...falling('far flakes', flakes(28, 7, 90), 1),
  ...falling('near flakes', flakes(16, 13, 400), 2),
])
