/** Browsers keep what was picked on the disk by themselves. */
export const sendFile = null
