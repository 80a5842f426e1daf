/** With `hidden`, a browser would still scroll the cut-off part into view when the focus or a search goes there. */
export const clipped: object = {overflow: 'clip'}
