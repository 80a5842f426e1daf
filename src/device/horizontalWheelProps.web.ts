import type {WheelEvent} from 'react'

/** The mouse wheel scrolls a horizontal row sideways. */
export const horizontalWheelProps = {
  onWheel({currentTarget, deltaX, deltaY}: WheelEvent<HTMLElement>) {
    if (Math.abs(deltaY) > Math.abs(deltaX)) currentTarget.scrollBy({left: deltaY})
  },
}
