/** A finger on it draws it: nothing else scrolls or goes back meanwhile. Phones know that from its responder. */
export const ownTouch = {}
