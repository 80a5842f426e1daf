/** Whether the browser runs on a computer, not on a phone. A computer's main pointer is a mouse. */
export const isDesktop = matchMedia('(pointer: fine)').matches
