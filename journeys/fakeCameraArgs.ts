import {writeFileSync} from 'node:fs'
import {createRequire} from 'node:module'

/** The squares of a QR code. `get` returns 1 for a black one. */
type Modules = {size: number; get: (row: number, column: number) => number}
// An `import` would need types, which this package doesn't have.
const qrCode: {create: (text: string) => {modules: Modules}} = createRequire(import.meta.url)('qrcode')

const [width, height, scale] = [640, 480, 8]

/**
 * Writes a video that shows a QR code. Returns the browser arguments that use it as the camera's picture. The format is
 * Y4M: a line of text, and for each frame the brightness of all pixels (235 is white, 16 is black) and then their
 * colours (128 is none).
 */
export function fakeCameraArgs(text: string, file: string) {
  const {modules} = qrCode.create(text)
  const brightness = Buffer.alloc(width * height, 235)
  const side = modules.size * scale
  const [left, top] = [(width - side) >> 1, (height - side) >> 1]
  for (let y = 0; y < side; y++) {
    for (let x = 0; x < side; x++) {
      if (modules.get(Math.floor(y / scale), Math.floor(x / scale))) brightness[(top + y) * width + left + x] = 16
    }
  }
  const frame = Buffer.concat([Buffer.from('FRAME\n'), brightness, Buffer.alloc((width * height) / 2, 128)])
  const header = Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\n`)
  writeFileSync(file, Buffer.concat([header, frame, frame]))
  return [
    '--use-fake-ui-for-media-stream',
    '--use-fake-device-for-media-stream',
    `--use-file-for-fake-video-capture=${file}`,
  ]
}
