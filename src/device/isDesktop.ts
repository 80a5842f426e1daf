/** Whether the app runs in the browser of a computer. */
export const isDesktop = false
