import type {ReactElement} from 'react'
import {GestureDetector, usePanGesture} from 'react-native-gesture-handler'

/** The first three run as worklets. */
export type DragAreaProps = {
  /** Where the finger holds on, from the area's corner. */
  onTake: (x: number, y: number) => void
  /** How far it has gone since. */
  onMove: (x: number, y: number) => void
  onDrop: () => void
  /** In a browser, Alt and an arrow key ask for one place up or down, for what has the focus at that height. */
  onStep?: (y: number, step: 1 | -1) => void
  /** Leaves every touch to what stands inside. */
  disabled?: boolean
  children: ReactElement
}

/** What is held for a moment can be dragged; moving at once scrolls. */
export function DragArea({onTake, onMove, onDrop, disabled, children}: DragAreaProps) {
  const drag = usePanGesture({
    enabled: !disabled,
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
