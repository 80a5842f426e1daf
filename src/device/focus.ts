import type {RefObject} from 'react'

// Only browsers need these hooks. Phones restore the focus by themselves when a panel closes, and
// `accessibilityViewIsModal` keeps their screen readers inside an open one.
export const useRestoreFocus = (_cover?: RefObject<unknown>) => {}
export const useFocusTrap = (_view: RefObject<unknown>, _isCovering: boolean) => {}
