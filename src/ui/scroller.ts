import {type ComponentRef, createContext, type RefObject, use, useEffect, useRef} from 'react'
import type {ScrollView, View} from 'react-native'

type Ref = RefObject<ComponentRef<typeof ScrollView> | null>

/** The scroll view of a screen's body. */
export const ScrollViewContext = createContext<Ref | null>(null)

/** Scrolls to a view when it appears, and whenever its text changes. A little of the content above it stays in view. */
export function useScrollIntoView(text: string) {
  const scroller = use(ScrollViewContext)
  const view = useRef<ComponentRef<typeof View>>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls again for each text.
  useEffect(() => {
    const body = scroller?.current
    const content = body?.getInnerViewRef()
    if (body && content) view.current?.measureLayout(content, (_, top) => body.scrollTo({y: Math.max(0, top - 150)}))
  }, [scroller, text])
  return view
}
