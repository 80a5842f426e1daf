/** Phones have no cursor. */
export const grabCursor = (_isHeld: boolean) => null
