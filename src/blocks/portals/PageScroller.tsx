import {type ReactNode, type Ref, useImperativeHandle, useRef} from 'react'
import {type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, type ScrollViewInstance} from 'react-native'
import {Glob} from '#/services/Glob'
import {useWhen} from '#/ui/useWhen'

export type PagesHandle = {turnTo: (page: number) => void}

export type PageScrollerProps = {
  ref?: Ref<PagesHandle>
  children: ReactNode
  onPageChange?: (page: number) => void
  /** The first page is shown whenever this changes to another truthy value, such as new search results. */
  resetKey?: unknown
}

const {width} = Glob.get('dimensions')

/** Horizontal pages, each as wide as the screen. */
export function PageScroller({ref, children, onPageChange, resetKey}: PageScrollerProps) {
  const scroller = useRef<ScrollViewInstance>(null)
  useImperativeHandle(ref, () => ({turnTo: page => scroller.current?.scrollTo({x: page * width})}), [])
  useWhen(resetKey, () => {
    scroller.current?.scrollTo({x: 0, animated: false})
    onPageChange?.(0)
  })

  const reportPage = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) =>
    onPageChange?.(Math.round(nativeEvent.contentOffset.x / width))

  return (
    <ScrollView
      ref={scroller}
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      onMomentumScrollEnd={reportPage}
    >
      {children}
    </ScrollView>
  )
}
