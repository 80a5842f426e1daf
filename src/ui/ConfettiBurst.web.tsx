import {useEffect, useRef} from 'react'
import type {ConfettiBurstProps} from './ConfettiBurst'

const randomBetween = (min: number, max: number) => min + Math.random() * (max - min)

/**
 * Confetti that flies up from `origin` and falls down. Draws all pieces on one canvas, since hundreds of elements would
 * be too slow in a phone's browser.
 */
export function ConfettiBurst({count, origin, colors, burstDuration, fallDuration}: ConfettiBurstProps) {
  const canvas = useRef<HTMLCanvasElement>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: the confetti is thrown once.
  useEffect(() => {
    const element = canvas.current
    const context = element?.getContext('2d')
    if (!element || !context || matchMedia('(prefers-reduced-motion: reduce)').matches) return
    const {clientWidth: width, clientHeight: height} = element
    element.width = width * devicePixelRatio
    element.height = height * devicePixelRatio
    context.scale(devicePixelRatio, devicePixelRatio)

    const pieces = Array.from({length: count}, (_, n) => ({
      color: colors[n % colors.length] ?? '',
      size: randomBetween(7, 13),
      top: {x: randomBetween(0, width), y: randomBetween(0, 0.3 * height)},
      sway: randomBetween(-30, 30),
      turns: randomBetween(1, 3),
      flips: randomBetween(3, 9),
      weight: randomBetween(1, 1.6),
    }))

    const start = performance.now()
    const draw = (now: number) => {
      context.clearRect(0, 0, width, height)
      const riseProgress = Math.min(1, Math.max(0, now - start) / burstDuration)
      const fallProgress = Math.max(0, now - start - burstDuration) / fallDuration
      if (fallProgress >= 1) return
      frame = requestAnimationFrame(draw)

      // The pieces rise fast and slow down. Then they fall, and get faster.
      const easedRise = 1 - (1 - riseProgress) ** 2
      context.globalAlpha = Math.min(1, 5 * (1 - fallProgress))
      for (const {color, size, top, sway, turns, flips, weight} of pieces) {
        context.save()
        context.translate(
          origin.x + (top.x - origin.x) * easedRise + sway * Math.sin(3 * Math.PI * fallProgress),
          origin.y + (top.y - origin.y) * easedRise + (height - top.y) * weight * fallProgress ** 2,
        )
        context.rotate((riseProgress + fallProgress) * turns * Math.PI)
        context.scale(1, Math.cos((riseProgress + fallProgress) * flips * Math.PI))
        context.fillStyle = color
        context.fillRect(-size / 2, -size / 3, size, size / 1.5)
        context.restore()
      }
    }
    let frame = requestAnimationFrame(draw)
    return () => cancelAnimationFrame(frame)
  }, [])

  return <canvas ref={canvas} style={{width: '100%', height: '100%'}} />
}
