/** Whether the app runs in the browser of a computer, where a mouse is the main pointer, and not in a phone's. */
export const isDesktop = matchMedia('(pointer: fine)').matches
