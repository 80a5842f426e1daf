import {crc32, deflateSync} from 'node:zlib'

type Color = [red: number, green: number, blue: number]

/** A part of a PNG file: its length, type, data and checksum. */
function chunk(type: string, data: Buffer) {
  const body = Buffer.concat([Buffer.from(type), data])
  const [length, checksum] = [Buffer.alloc(4), Buffer.alloc(4)]
  length.writeUInt32BE(data.length)
  checksum.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, checksum])
}

function png(width: number, height: number, colorAt: (x: number, y: number) => Color) {
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  // 8 bits for each of red, green and blue.
  header.set([8, 2], 8)
  // Each row begins with the number of its filter: 0, for none.
  const rows = Buffer.alloc(height * (1 + width * 3))
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) rows.set(colorAt(x, y), y * (1 + width * 3) + 1 + x * 3)
  }
  const signature = Buffer.from([137, 80, 78, 71, 13, 10, 26, 10])
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

const mix = (from: Color, to: Color, ratio: number) =>
  from.map((value, n) => value + ((to[n] ?? 0) - value) * ratio) as Color

/** Draws a landscape whose shapes and colours depend on the prompt. */
export function drawLandscape(prompt: string, requestedWidth: number, requestedHeight: number) {
  const seed = crc32(prompt)
  /** A colour that depends on the prompt. `turn` moves it around the colour wheel: 0.5 gives the opposite colour. */
  const tone = (turn: number): Color => {
    const angle = ((seed % 360) / 360 + turn) * 2 * Math.PI
    return [0, 2, 4].map(phase => 150 + 80 * Math.cos(angle + phase)) as Color
  }
  // Pictures are small, since each pixel is computed while other requests wait.
  const scale = 384 / Math.max(requestedWidth, requestedHeight)
  const [width, height] = [Math.round(requestedWidth * scale), Math.round(requestedHeight * scale)]
  const sun = {x: width * (0.25 + ((seed >> 9) % 50) / 100), y: height * 0.35, radius: Math.min(width, height) * 0.12}
  /** The upper edge of a hill at this x. Hill 0 is the far one, hill 1 the near one. */
  const hill = (x: number, n: number) =>
    height * (0.5 + 0.15 * n + 0.06 * Math.sin((x / width) * (5 - n) + seed + n * 2))

  const sky = tone(0)
  const near = mix(tone(0.5), [30, 50, 50], 0.5)
  const far = mix(tone(0.5), [60, 90, 80], 0.3)
  return png(width, height, (x, y) => {
    if (y > hill(x, 1)) return near
    if (y > hill(x, 0)) return far
    if (Math.hypot(x - sun.x, y - sun.y) < sun.radius) return [255, 244, 214]
    return mix(sky, [255, 236, 210], y / height)
  })
}
