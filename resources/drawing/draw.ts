/**
 * Generates all pictures and animations of the app:
 * - `npx node resources/drawing/draw.ts` draws all files;
 * - `npx node resources/drawing/draw.ts icons/ splash` draws only files whose path contains one of the words.
 * Chromium renders the pictures. If pngquant is installed, the files become smaller.
 */
import {spawnSync} from 'node:child_process'
import {mkdirSync, writeFileSync} from 'node:fs'
import {dirname, join} from 'node:path'
import {chromium} from 'playwright-core'
import {findChromium} from '../../scripts/chromium.ts'
import {animations} from './animations.ts'
import {builds} from './builds.ts'
import {type Drawing, squareDrawing} from './drawing.ts'
import {goods} from './goods.ts'
import {icons} from './icons.ts'
import {lindenleafEmblem} from './marks.ts'
import {pictures} from './pictures.ts'
import {schoolPictures} from './school.ts'
import {demoPictures} from './towns.ts'

const project = join(import.meta.dirname, '../..')
const filters = process.argv.slice(2)
const isSelected = (file: string) => filters.length === 0 || filters.some(word => file.includes(word))

function save(file: string, content: string | Buffer) {
  const path = join(project, file)
  mkdirSync(dirname(path), {recursive: true})
  writeFileSync(path, content)
  console.log(`${file}  ${(content.length / 1024).toFixed(1)} KB`)
}

function compressed(png: Buffer, colours?: number): Buffer {
  const options = colours ? ['--nofs', `${colours}`] : ['--quality=90-100']
  const {status, stdout} = spawnSync('pngquant', [...options, '--speed=1', '--strip', '-'], {input: png})
  return status === 0 && stdout.length < png.length ? stdout : png
}

const drawings: Record<string, Drawing> = {
  'server/seeds/pictures/lindenleaf.png': squareDrawing(480, lindenleafEmblem(), {side: 360}),
}
for (const [name, drawing] of Object.entries(pictures)) drawings[`resources/pictures/${name}.png`] = drawing
for (const [name, drawing] of Object.entries(icons)) drawings[`resources/icons/${name}.png`] = drawing
for (const [name, drawing] of Object.entries(schoolPictures))
  drawings[`server/wrenfield/pictures/${name}.png`] = drawing
for (const [name, drawing] of Object.entries(demoPictures)) drawings[`server/seeds/pictures/${name}.png`] = drawing
for (const [name, drawing] of Object.entries(goods)) drawings[`server/seeds/pictures/goods/${name}.png`] = drawing
for (const [name, drawing] of Object.entries(builds)) drawings[`builds/${name}.png`] = drawing

const browser = await chromium.launch({
  executablePath: findChromium(),
  args: ['--no-sandbox', '--force-color-profile=srgb'],
})
const page = await browser.newPage()

async function paint({width, height, view, svg, colours}: Drawing) {
  await page.setViewportSize({width, height})
  await page.setContent(
    `<style>body{margin:0}svg{display:block}</style>
    <svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${view.join(' ')}">${svg}</svg>`,
  )
  return compressed(await page.screenshot({omitBackground: true}), colours)
}

for (const [file, drawing] of Object.entries(drawings)) if (isSelected(file)) save(file, await paint(drawing))

for (const [name, animation] of Object.entries(animations)) {
  const file = `resources/animations/${name}.json`
  if (!isSelected(file)) continue
  const assets = []
  for (const asset of animation.assets) {
    // In Lottie files, `p` is the picture of an asset. Assets without it are groups of layers.
    if ('p' in asset) assets.push({...asset, p: `data:image/png;base64,${(await paint(asset.p)).toString('base64')}`})
    else assets.push(asset)
  }
  save(file, JSON.stringify({...animation, assets}))
}
await browser.close()
