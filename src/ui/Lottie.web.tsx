import type {AnimationItem} from 'lottie-web'
import {useEffect, useRef} from 'react'
import {View} from 'react-native'
import type {LottieProps} from './Lottie'

type Source = LottieProps['source']
type Filters = NonNullable<LottieProps['colorFilters']>

const aspectRatios = {contain: 'xMidYMid meet', center: 'xMidYMid meet', cover: 'xMidYMid slice'}

/** Lets the screen render before its animations are created, since these take longer than everything else. */
const nextFrame = () => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))

/** Returns a copy with these colours. It must be a copy, since the player changes the object that it gets. */
function withColors(source: Source, filters: Filters): Source {
  const copy = structuredClone(source)
  for (const {keypath, color} of filters) {
    const [red, green, blue] = [1, 3, 5].map(n => Number.parseInt(color.slice(n, n + 2), 16) / 255)
    // In Lottie files, `fl` is a fill, `st` a stroke, `it` the items of a group, and `c` a color.
    const paint = (items: {ty: string; it?: []; c?: object}[] = []) => {
      for (const item of items) {
        if (item.ty === 'fl' || item.ty === 'st') item.c = {a: 0, k: [red, green, blue, 1]}
        paint(item.it)
      }
    }
    for (const layer of copy.layers) if (layer.nm === keypath) paint(layer.shapes)
  }
  return copy
}

/** Pauses an endless animation while it is covered by another screen or scrolled out of view, to save CPU time. */
function playInView(item: AnimationItem, box: Element) {
  const observer = new IntersectionObserver(entries => (entries.at(-1)?.isIntersecting ? item.play() : item.pause()))
  observer.observe(box)
  item.addEventListener('destroy', () => observer.disconnect())
}

/**
 * Plays a Lottie animation. Fills its container unless a style is given. The player is loaded with the first animation.
 */
export function Lottie({
  source,
  autoPlay = false,
  loop = true,
  speed = 1,
  resizeMode = 'contain',
  colorFilters = [],
  style = {width: '100%', height: '100%'},
}: LottieProps) {
  const box = useRef<HTMLDivElement>(null)
  const filters = JSON.stringify(colorFilters)

  useEffect(() => {
    let isMounted = true
    const isPlaying = autoPlay && !(loop && matchMedia('(prefers-reduced-motion: reduce)').matches)
    const load = async () => {
      await nextFrame()
      const {default: lottie} = await import('lottie-web/build/player/lottie_light')
      if (!isMounted || !box.current) return undefined
      const item = lottie.loadAnimation({
        container: box.current,
        renderer: 'svg',
        loop,
        autoplay: isPlaying,
        animationData: withColors(source, JSON.parse(filters)),
        rendererSettings: {preserveAspectRatio: aspectRatios[resizeMode]},
      })
      item.setSpeed(speed)
      // Subframes take twice the CPU time and are visible only at low speed.
      item.setSubframe(speed < 1)
      if (isPlaying && loop) playInView(item, box.current)
      return item
    }
    const loading = load()
    return () => {
      isMounted = false
      loading.then(item => item?.destroy())
    }
  }, [source, autoPlay, loop, speed, resizeMode, filters])

  return (
    <View style={style}>
      <div ref={box} style={{width: '100%', height: '100%'}} />
    </View>
  )
}
