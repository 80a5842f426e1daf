/** Lets a finger drag the view while nothing else scrolls or goes back. On phones its responder does that. */
export const ownTouch = {}
