import {useLayoutEffect, useRef} from 'react'
import type {Text as SystemText} from 'react-native'
import {Text, type TextProps} from './Text'

/** Browsers don't shrink text by themselves. */
export function FitText(props: TextProps) {
  const text = useRef<SystemText>(null)

  useLayoutEffect(() => {
    const element = text.current as unknown as HTMLElement | null
    if (!element) return
    element.style.fontSize = ''
    const size = Number.parseFloat(getComputedStyle(element).fontSize)
    const overflow = Math.max(element.scrollWidth / element.clientWidth, element.scrollHeight / element.clientHeight)
    if (overflow > 1) element.style.fontSize = `${Math.floor((size / overflow) * 10) / 10}px`
  })

  return <Text ref={text} numberOfLines={1} {...props} />
}
