import type {RefObject} from 'react'

// A phone's system gives the focus back by itself.
export const useFocusReturn = (_cover?: RefObject<unknown>) => {}
export const useHeldFocus = (_view: RefObject<unknown>, _covers: boolean) => {}
