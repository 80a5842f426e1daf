/**
 * With `hidden`, browsers would still scroll to the cut-off part when it gets the focus or contains a search result.
 */
export const clipped: object = {overflow: 'clip'}
