/** Whether the program runs in a computer's browser. Always false here: browsers use `isDesktop.web.ts`. */
export const isDesktop = false
