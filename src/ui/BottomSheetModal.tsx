import {lazyComponent} from './lazyComponent'

/**
 * A sheet that slides up over the current screen; pass it to the frame as `footer`. It doesn't unmount itself: its
 * owner does, in `onClose`. Loaded on demand, with the code for gestures.
 */
export const BottomSheetModal = lazyComponent(() => import('./Sheet'))
