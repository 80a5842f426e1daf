import {lazyComponent} from './lazyComponent'

/**
 * A sheet that slides up over the current screen. Pass it to `ScreenContainer` or `ListScreen` as `footer`, and stop
 * rendering it in `onClose`. Loaded on demand, together with the code for gestures.
 */
export const BottomSheetModal = lazyComponent(() => import('./Sheet'))
