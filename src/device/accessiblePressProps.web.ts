import type {MouseEvent} from 'react'
import {keyPressProps} from './keyPressProps'

/** For elements that are dragged, not tapped: the keyboard and screen readers can still activate them. */
export const accessiblePressProps = (press: () => void) => ({
  ...keyPressProps,
  // `detail` is the number of clicks or taps. It is 0 for keys and screen readers.
  onClick: (event: MouseEvent) => {
    if (event.detail === 0) press()
  },
})
