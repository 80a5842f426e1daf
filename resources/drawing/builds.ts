import {deepViolet, ice, linden, violet, white, yellow} from './colours.ts'
import {type Drawing, squareDrawing} from './drawing.ts'
import {
  campusMark,
  k12,
  lindenleafEmblem,
  type Mark,
  mortarboard,
  ridgecombe,
  sideBySide,
  smileFace,
  textMark,
  vantiloWordMark,
} from './marks.ts'
import {at, box, disc, line, type Shape, svg} from './shapes.ts'

/** App icon. The stores crop the corners themselves, so the background fills the whole square. */
const icon = (background: string, shapes: Shape[]) =>
  squareDrawing(1024, [box(-150, -150, 300, 300, 0, background), ...shapes], {side: 300})

/** Turns the light parts of the shapes white and the dark parts transparent. */
const inWhite = (shapes: Shape[]) => `
  <filter id="white" color-interpolation-filters="linearRGB">
    <feColorMatrix type="luminanceToAlpha"/>
    <feComponentTransfer result="light"><feFuncA type="table" tableValues="0 0 0 0 1 1 1 1"/></feComponentTransfer>
    <feFlood flood-color="white"/><feComposite in2="light" operator="in"/>
  </filter>
  <g filter="url(#white)">${svg(shapes)}</g>`

/**
 * All variants of an app icon: the usual one, and for Android the adaptive, the themed and the notification icon. The
 * last two are white, and are drawn from the light parts of `lightShapes`.
 */
const icons = (build: string, background: string, shapes: Shape[], lightShapes = shapes): Record<string, Drawing> => ({
  [`${build}/icon`]: icon(background, shapes),
  [`${build}/androidIcon`]: squareDrawing(512, [box(-225, -225, 450, 450, 0, background), ...shapes], {side: 450}),
  [`${build}/tintedIcon`]: squareDrawing(512, inWhite(lightShapes), {side: 450}),
  [`${build}/messageIcon`]: squareDrawing(96, inWhite(lightShapes), {side: 240}),
})

/**
 * Splash screen. The middle and the lower third have few details, since the spinner and the offline panel cover them.
 */
function splash(background: string, {svg: logo, width}: Mark, logoWidth = 560, top = 520): Drawing {
  const faintDiscs = [disc(80, 110, 300, white, 0.05), disc(960, 20, 380, white, 0.05)]
  const place = `translate(${(1080 - logoWidth) / 2} ${top}) scale(${logoWidth / width})`
  return {
    width: 1080,
    height: 2160,
    view: [0, 0, 1080, 2160],
    svg: `${svg([box(0, 0, 1080, 2160, 0, background), ...faintDiscs])}<g transform="${place}">${logo}</g>`,
  }
}

const badge = (shapes: Shape[]): Mark => ({svg: svg([at(250, 250, shapes)]), width: 500})

const leaf: Mark = {svg: svg([at(72, 34, lindenleafEmblem(), {scale: 0.74})]), width: 144}

const darkFace: Shape[] = [
  disc(-41, -44, 20, violet),
  disc(41, -44, 20, violet),
  line('M-66 2C-45 44 -26 70 0 70S45 44 66 2', violet, 31),
]

export const builds: Record<string, Drawing> = {
  ...icons('vantilo', violet, smileFace()),
  'vantilo/splash': splash(violet, vantiloWordMark(white)),
  ...icons('davevarazarer', deepViolet, [
    at(0, 34, smileFace(), {scale: 0.92}),
    at(0, -76, mortarboard(white, yellow), {scale: 0.92}),
  ]),
  'davevarazarer/splash': splash(deepViolet, campusMark(white)),
  ...icons('rirurivi12', yellow, darkFace, smileFace()),
  'rirurivi12/splash': splash(violet, sideBySide(56, vantiloWordMark(white), k12(white)), 720),
  ...icons('lindenleaf', linden.dark, [at(0, 4, lindenleafEmblem(), {scale: 0.9})]),
  'lindenleaf/splash': splash(linden.dark, sideBySide(40, leaf, textMark('lindenleaf', white)), 660),
  ...icons('ridgecombe', ice.middle, [at(0, 0, ridgecombe(), {scale: 0.47})]),
  'ridgecombe/splash': splash(ice.dark, badge(ridgecombe()), 340, 290),
}
