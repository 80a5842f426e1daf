import type {Drawing} from './drawing.ts'
import {wordMark} from './marks.ts'

/** A one-colour word mark: screens tint it. */
function mark({svg, width}: {svg: string; width: number}): Drawing {
  const view: Drawing['view'] = [-2, -76, width + 4, 194]
  return {width: Math.round((width + 4) * 1.5), height: 291, view, svg}
}

export const pictures: Record<string, Drawing> = {
  vantiloLogoImage: mark(wordMark('#ffffff')),
}
