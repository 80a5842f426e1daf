/** Cuts off content outside the view. */
export const clipped = {overflow: 'hidden'} as const
