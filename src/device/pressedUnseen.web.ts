import type {MouseEvent} from 'react'
import {pressedByKeys} from './pressedByKeys'

/** For what a finger draws and doesn't press: keys and screen readers press it all the same. */
export const pressedUnseen = (press: () => void) => ({
  ...pressedByKeys,
  // Clicks of a mouse or finger are counted.
  onClick: (event: MouseEvent) => {
    if (event.detail === 0) press()
  },
})
