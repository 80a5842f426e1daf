import {onDemand} from './onDemand'

/**
 * Rises over the current screen: the frame takes it as its footer. It never removes itself: its owner does, in
 * `onClose`. The code for gestures comes with the first one.
 */
export const BottomSheetModal = onDemand(() => import('./Sheet'))
