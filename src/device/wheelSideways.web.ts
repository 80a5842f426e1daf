import type {WheelEvent} from 'react'

/** A mouse has one wheel: over a row that scrolls sideways it turns that row. */
export const wheelSideways = {
  onWheel({currentTarget, deltaX, deltaY}: WheelEvent<HTMLElement>) {
    if (Math.abs(deltaY) > Math.abs(deltaX)) currentTarget.scrollBy({left: deltaY})
  },
}
