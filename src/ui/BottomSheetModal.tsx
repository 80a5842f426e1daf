import {onDemand} from './onDemand'

/**
 * Rises over the current screen; put it right under the screen's outermost view. It never removes itself: its owner
 * does, in `onClose`. The code for gestures comes with the first one.
 */
export const BottomSheetModal = onDemand(() => import('./Sheet'), 'Sheet')
