/** For a view that never shows what lies outside it. */
export const clipped = {overflow: 'hidden'} as const
