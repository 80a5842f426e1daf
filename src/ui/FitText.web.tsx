import {type ComponentRef, useLayoutEffect, useRef} from 'react'
import {StyleSheet} from 'react-native'
import {Text, type TextProps} from './Text'

/** Browsers don't shrink text by themselves. */
export function FitText(props: TextProps) {
  const text = useRef<ComponentRef<typeof Text>>(null)
  const {fontSize = 14} = StyleSheet.flatten(props.style) ?? {}

  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement | null
    if (!element) return
    const shrink = () => {
      element.style.fontSize = `${fontSize}px`
      const {scrollWidth, clientWidth} = element
      if (scrollWidth <= clientWidth) return
      // These widths are rounded: a pixel stays free, or the text might still be cut.
      const size = (fontSize * clientWidth) / (scrollWidth + 1)
      element.style.fontSize = `${Math.floor(size * 10) / 10}px`
    }
    shrink()
    // A text on a screen below the top one has no size until it shows again.
    const observer = new ResizeObserver(shrink)
    observer.observe(element)
    return () => observer.disconnect()
  })

  return <Text ref={text} numberOfLines={1} {...props} />
}
