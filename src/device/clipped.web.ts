/** What is merely hidden, a browser scrolls into view when the focus or a search goes there. */
export const clipped: object = {overflow: 'clip'}
