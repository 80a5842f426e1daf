import type {RefObject} from 'react'

// Phones restore the focus by themselves.
export const useFocusReturn = (_cover?: RefObject<unknown>) => {}
export const useHeldFocus = (_view: RefObject<unknown>, _covers: boolean) => {}
