import {violet} from './colours.ts'
import type {Drawing} from './drawing.ts'
import {square} from './drawing.ts'
import {smileFace, wordMark} from './marks.ts'
import {box, disc, type Shape, svg} from './shapes.ts'

/** The store crops the corners of an icon itself: the ground fills the whole square. */
const icon = (ground: string, shapes: Shape[]) => square(1024, 300, [box(-150, -150, 300, 300, 0, ground), ...shapes])

/** The middle and the lower third stay calm: the spinner and the offline panel lie over them. */
function splash(ground: string, sign: (width: number) => string): Drawing {
  const soft = [disc(80, 110, 300, '#ffffff', 0.05), disc(960, 20, 380, '#ffffff', 0.05)]
  return {
    width: 1080,
    height: 2160,
    view: [0, 0, 1080, 2160],
    svg: svg([box(0, 0, 1080, 2160, 0, ground), ...soft]) + sign(1080),
  }
}

const vantiloWord = (width: number) => {
  const mark = wordMark('#ffffff')
  const scale = 560 / mark.width
  return `<g transform="translate(${(width - 560) / 2} 520) scale(${scale})">${mark.svg}</g>`
}

export const builds: Record<string, Drawing> = {
  'vantilo/icon': icon(violet, smileFace()),
  'vantilo/splash': splash(violet, vantiloWord),
}
