import {type ComponentRef, useEffectEvent, useLayoutEffect, useRef} from 'react'
import {StyleSheet} from 'react-native'
import {Text, type TextProps} from './Text'

/** Text that shrinks until it fits. Browsers have nothing like `adjustsFontSizeToFit`, which does this on phones. */
export function FitText({style, minimumFontScale = 0.7, ...props}: TextProps) {
  const text = useRef<ComponentRef<typeof Text>>(null)
  const lastFit = useRef({look: '', width: 0})
  const flatStyle = StyleSheet.flatten(style) ?? {}
  const {fontSize = 14} = flatStyle

  const fitText = useEffectEvent((element: HTMLElement) => {
    shrink(element, fontSize, minimumFontScale * fontSize)
    lastFit.current.width = element.clientWidth
  })

  // Measures only changed texts, since measuring makes the browser lay out the page.
  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement
    const look = JSON.stringify([element.textContent, flatStyle])
    if (look === lastFit.current.look) return
    lastFit.current.look = look
    fitText(element)
  })

  // Measures again when the width changes. On a screen below the top one, a text has no width until the screen is
  // visible again.
  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement
    const observer = new ResizeObserver(() => element.clientWidth !== lastFit.current.width && fitText(element))
    observer.observe(element)
    return () => observer.disconnect()
  }, [])

  // Without this, the browser would break a long word, and the text wouldn't shrink.
  const unbrokenWords: object = {overflowWrap: 'normal'}
  return <Text ref={text} numberOfLines={1} style={[unbrokenWords, style]} {...props} />
}

function shrink(element: HTMLElement, fontSize: number, minSize: number) {
  const textRange = document.createRange()
  textRange.selectNodeContents(element)
  const isTooWide = () =>
    element.scrollWidth > element.clientWidth ||
    // The widths above are rounded, but a text is cut off even for a tenth of a pixel.
    textRange.getBoundingClientRect().width > element.getBoundingClientRect().width
  let size = fontSize
  // A text that was shrunk before begins with its full size again. Other texts skip this step, since it makes the
  // browser lay out the page.
  if (element.style.fontSize) element.style.fontSize = `${size}px`
  while (size > minSize) {
    const {scrollWidth, clientWidth, scrollHeight, clientHeight} = element
    if (isTooWide()) size *= clientWidth / (scrollWidth + 1)
    // The text has too many lines: at least half of one is cut off.
    else if (scrollHeight > clientHeight + size / 2) size *= 0.95
    else return
    size = Math.max(Math.floor(size * 10) / 10, minSize)
    element.style.fontSize = `${size}px`
  }
}
