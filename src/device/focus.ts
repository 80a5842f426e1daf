import type {RefObject} from 'react'

/** In browsers, returns the focus to its previous place when a dialog closes. Phones do that by themselves. */
export const useRestoreFocus = () => {}
/** In browsers, makes everything outside an open dialog inert. Phones do that by themselves. */
export const useInertOutside = (_dialog: RefObject<unknown>) => {}
/**
 * In browsers, keeps the focus inside an open panel. On phones, the panel's `accessibilityViewIsModal` does that for
 * screen readers.
 */
export const useFocusTrap = (_view: RefObject<unknown>, _isCovering: boolean) => {}
