/** Dragging the view doesn't scroll the page or go back. On phones, the view's gesture responder ensures that. */
export const noTouchScrolling = {}
