/**
 * Cuts off content outside the view. With `overflow: hidden`, browsers would still scroll to that content when it gets
 * the focus or contains a search result.
 */
export const clipped: object = {overflow: 'clip'}
