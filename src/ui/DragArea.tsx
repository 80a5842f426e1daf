import type {ReactElement} from 'react'
import {GestureDetector, usePanGesture} from 'react-native-gesture-handler'

/** How many places to move to the right and down. */
export type Step = {x: number; y: number}

/** On phones the first three functions run as worklets. */
export type DragAreaProps = {
  /** Called when a drag begins, with the finger's distance from the area's upper left corner. */
  onTake: (x: number, y: number) => void
  /** Called with the distance that the finger has moved since then. */
  onMove: (x: number, y: number) => void
  onDrop: () => void
  /** In a browser, Alt and an arrow key move what has the focus. Gives what to say of its new place, if there is one. */
  onStep?: (index: number, step: Step) => string | undefined
  /** Leaves every touch to what stands inside. */
  disabled?: boolean
  /** A box with what can be dragged, one beside the other. */
  children: ReactElement
}

/** Holding a finger still for a moment drags; moving at once scrolls. */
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
