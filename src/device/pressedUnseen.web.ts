import type {MouseEvent} from 'react'
import {pressedByKeys} from './pressedByKeys'

/** For things that a finger drags rather than presses: keys and screen readers can still press them. */
export const pressedUnseen = (press: () => void) => ({
  ...pressedByKeys,
  // `detail` counts the clicks of a mouse or finger; it is 0 for keys and screen readers.
  onClick: (event: MouseEvent) => {
    if (event.detail === 0) press()
  },
})
