import {lazy, Suspense} from 'react'
import type {SheetProps} from './Sheet'

// The code for gestures comes with the first sheet.
const Sheet = lazy(async () => ({default: (await import('./Sheet')).Sheet}))

/**
 * Rises over the current screen; put it right under the screen's outermost view. It never removes itself: its owner
 * does, in `onClose`.
 */
export const BottomSheetModal = (props: SheetProps) => (
  <Suspense fallback={null}>
    <Sheet {...props} />
  </Suspense>
)
