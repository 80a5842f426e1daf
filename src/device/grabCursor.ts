/** A finger has no cursor. */
export const grabCursor = (_isHeld: boolean) => null
