import {type ComponentRef, useLayoutEffect, useRef} from 'react'
import {StyleSheet} from 'react-native'
import {Text, type TextProps} from './Text'

/** Browsers don't shrink text by themselves. */
export function FitText({style, minimumFontScale = 0.7, ...props}: TextProps) {
  const text = useRef<ComponentRef<typeof Text>>(null)
  const {fontSize = 14} = StyleSheet.flatten(style) ?? {}

  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement | null
    if (!element) return
    const letters = document.createRange()
    letters.selectNodeContents(element)
    const isTooWide = () =>
      element.scrollWidth > element.clientWidth ||
      // The widths above are rounded, but a text is cut off even for a tenth of a pixel.
      letters.getBoundingClientRect().width > element.getBoundingClientRect().width
    const shrink = () => {
      const smallest = minimumFontScale * fontSize
      let size = fontSize
      // Most texts fit already. Changing the size makes the browser lay out the page again, so it is set only if
      // needed.
      if (element.style.fontSize) element.style.fontSize = `${size}px`
      while (size > smallest) {
        const {scrollWidth, clientWidth, scrollHeight, clientHeight} = element
        if (isTooWide()) size *= clientWidth / (scrollWidth + 1)
        else if (scrollHeight > clientHeight + size / 2) size *= 0.95
        else return
        size = Math.max(Math.floor(size * 10) / 10, smallest)
        element.style.fontSize = `${size}px`
      }
    }
    shrink()
    // A text on a screen below the top one has no size until it shows again.
    const observer = new ResizeObserver(shrink)
    observer.observe(element)
    return () => observer.disconnect()
  })

  // A long word shrinks instead of being broken.
  const whole: object = {overflowWrap: 'normal'}
  return <Text ref={text} numberOfLines={1} style={[whole, style]} {...props} />
}
