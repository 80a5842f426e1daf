import type {RefObject} from 'react'

// Phones restore the focus by themselves.
export const useRestoreFocus = (_cover?: RefObject<unknown>) => {}
export const useFocusTrap = (_view: RefObject<unknown>, _isCovering: boolean) => {}
