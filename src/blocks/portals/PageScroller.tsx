import type {ReactNode} from 'react'
import {type NativeScrollEvent, type NativeSyntheticEvent, ScrollView} from 'react-native'
import {Glob} from '#/services/Glob'

export type PageScrollerProps = {children: ReactNode; onTurn?: (page: number) => void}

const {width} = Glob.get('dimensions')

/** Pages side by side, each as wide as the screen. */
export function PageScroller({children, onTurn}: PageScrollerProps) {
  const tell = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) =>
    onTurn?.(Math.round(nativeEvent.contentOffset.x / width))

  return (
    <ScrollView horizontal pagingEnabled showsHorizontalScrollIndicator={false} onMomentumScrollEnd={tell}>
      {children}
    </ScrollView>
  )
}
