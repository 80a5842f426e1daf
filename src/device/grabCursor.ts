/** Style that shows a hand as the mouse cursor over draggable elements. Null on phones, which have no cursor. */
export const grabCursor = (_isHeld: boolean) => null
