import {useEffect, useRef} from 'react'
import type {ConfettiBurstProps} from './ConfettiBurst'

const between = (least: number, most: number) => least + Math.random() * (most - least)

/** Draws all pieces on one canvas: hundreds of elements would be too slow in a phone's browser. */
export function ConfettiBurst({count, origin, colors, burst, fall}: ConfettiBurstProps) {
  const canvas = useRef<HTMLCanvasElement>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: it is thrown once.
  useEffect(() => {
    const picture = canvas.current
    const brush = picture?.getContext('2d')
    if (!picture || !brush || matchMedia('(prefers-reduced-motion: reduce)').matches) return
    const {clientWidth: width, clientHeight: height} = picture
    picture.width = width * devicePixelRatio
    picture.height = height * devicePixelRatio
    brush.scale(devicePixelRatio, devicePixelRatio)

    const pieces = Array.from({length: count}, (_, n) => ({
      color: colors[n % colors.length] ?? '',
      size: between(7, 13),
      top: {x: between(0, width), y: between(0, 0.3 * height)},
      sway: between(-30, 30),
      turns: between(1, 3),
      flips: between(3, 9),
      weight: between(1, 1.6),
    }))

    const start = performance.now()
    const draw = (now: number) => {
      brush.clearRect(0, 0, width, height)
      const rise = Math.min(1, Math.max(0, now - start) / burst)
      const sink = Math.max(0, now - start - burst) / fall
      if (sink >= 1) return
      frame = requestAnimationFrame(draw)

      // Fast upwards, then downwards with increasing speed.
      const up = 1 - (1 - rise) ** 2
      brush.globalAlpha = Math.min(1, 5 * (1 - sink))
      for (const {color, size, top, sway, turns, flips, weight} of pieces) {
        brush.save()
        brush.translate(
          origin.x + (top.x - origin.x) * up + sway * Math.sin(3 * Math.PI * sink),
          origin.y + (top.y - origin.y) * up + (height - top.y) * weight * sink ** 2,
        )
        brush.rotate((rise + sink) * turns * Math.PI)
        brush.scale(1, Math.cos((rise + sink) * flips * Math.PI))
        brush.fillStyle = color
        brush.fillRect(-size / 2, -size / 3, size, size / 1.5)
        brush.restore()
      }
    }
    let frame = requestAnimationFrame(draw)
    return () => cancelAnimationFrame(frame)
  }, [])

  return <canvas ref={canvas} style={{width: '100%', height: '100%'}} />
}
