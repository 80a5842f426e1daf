import type {ReactElement} from 'react'
import {GestureDetector, usePanGesture} from 'react-native-gesture-handler'

/** All three run as worklets. */
export type DragAreaProps = {
  /** Where the finger holds on, from the area's corner. */
  onTake: (x: number, y: number) => void
  /** How far it has gone since. */
  onMove: (x: number, y: number) => void
  onDrop: () => void
  children: ReactElement
}

/** What is held for a moment can be dragged; moving at once scrolls. */
export function DragArea({onTake, onMove, onDrop, children}: DragAreaProps) {
  const drag = usePanGesture({
    activateAfterLongPress: 200,
    onActivate: ({x, y}) => {
      'worklet'
      onTake(x, y)
    },
    onUpdate: ({translationX, translationY}) => {
      'worklet'
      onMove(translationX, translationY)
    },
    onDeactivate: () => {
      'worklet'
      onDrop()
    },
  })
  return <GestureDetector gesture={drag}>{children}</GestureDetector>
}
