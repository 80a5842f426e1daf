import type {RefObject} from 'react'

// Phones restore the focus by themselves, and `accessibilityViewIsModal` keeps screen readers inside a panel.
export const useRestoreFocus = (_cover?: RefObject<unknown>) => {}
export const useFocusTrap = (_view: RefObject<unknown>, _isCovering: boolean) => {}
