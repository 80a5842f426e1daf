/**
 * Style for views that users drag. It keeps browsers from scrolling or going back meanwhile. On phones it is empty: the
 * view's gesture responder prevents that there.
 */
export const noTouchScrolling = {}
