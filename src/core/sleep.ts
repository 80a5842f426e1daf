/** Goes on after so many milliseconds. */
export const sleep = (milliseconds: number) => new Promise(next => setTimeout(next, milliseconds))
