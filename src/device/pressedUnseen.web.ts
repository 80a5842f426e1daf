import type {MouseEvent} from 'react'
import {pressedByKeys} from './pressedByKeys'

/** For elements that are dragged, not tapped: the keyboard and screen readers can still activate them. */
export const pressedUnseen = (press: () => void) => ({
  ...pressedByKeys,
  // `detail` is the number of clicks or taps. It is 0 for keys and screen readers.
  onClick: (event: MouseEvent) => {
    if (event.detail === 0) press()
  },
})
