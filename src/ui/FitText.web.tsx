import {type ComponentRef, useEffectEvent, useLayoutEffect, useRef} from 'react'
import {StyleSheet} from 'react-native'
import {Text, type TextProps} from './Text'

/** Browsers don't shrink text by themselves. */
export function FitText({style, minimumFontScale = 0.7, ...props}: TextProps) {
  const text = useRef<ComponentRef<typeof Text>>(null)
  const lastFit = useRef({look: '', width: 0})
  const flatStyle = StyleSheet.flatten(style) ?? {}
  const {fontSize = 14} = flatStyle

  const fitText = useEffectEvent((element: HTMLElement) => {
    shrink(element, fontSize, minimumFontScale * fontSize)
    lastFit.current.width = element.clientWidth
  })

  // To measure makes the browser lay out the page, so a text that is drawn again as it was isn't measured again.
  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement
    const look = JSON.stringify([element.textContent, flatStyle])
    if (look === lastFit.current.look) return
    lastFit.current.look = look
    fitText(element)
  })

  // A text on a screen below the top one has no size until it shows again.
  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement
    const observer = new ResizeObserver(() => element.clientWidth !== lastFit.current.width && fitText(element))
    observer.observe(element)
    return () => observer.disconnect()
  }, [])

  // A long word shrinks instead of being broken.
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
  // Most texts fit already. Changing the size makes the browser lay out the page again, so it is set only if needed.
  if (element.style.fontSize) element.style.fontSize = `${size}px`
  while (size > minSize) {
    const {scrollWidth, clientWidth, scrollHeight, clientHeight} = element
    if (isTooWide()) size *= clientWidth / (scrollWidth + 1)
    else if (scrollHeight > clientHeight + size / 2) size *= 0.95
    else return
    size = Math.max(Math.floor(size * 10) / 10, minSize)
    element.style.fontSize = `${size}px`
  }
}
