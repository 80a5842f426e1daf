/** A phone's system gives the focus back by itself. */
export const useFocusReturn = () => {}
