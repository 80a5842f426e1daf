import type {ReactElement} from 'react'
import {GestureDetector, usePanGesture} from 'react-native-gesture-handler'

/** How many positions to move right and down. */
export type Step = {x: number; y: number}

/** On phones, the first three callbacks run as worklets. */
export type DragAreaProps = {
  /** Called when a drag starts, with the touch position relative to the area's upper left corner. */
  onTake: (x: number, y: number) => void
  /** Called with the distance from the start of the drag. */
  onMove: (x: number, y: number) => void
  onDrop: () => void
  /**
   * Moves an item. Called in browsers when the user presses Alt and an arrow key on it. If the item has moved, this
   * returns a text with its new position, for screen readers.
   */
  onStep?: (index: number, step: Step) => string | undefined
  /** Passes all touches on to the children. */
  disabled?: boolean
  /** A container whose children can be dragged. */
  children: ReactElement
}

/** A long press starts a drag; moving at once scrolls. */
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
