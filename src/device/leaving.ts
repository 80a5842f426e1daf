/** A phone ends an app without asking anybody. */
export const askBeforeClosing = () => () => {}

/** Keeps a browser from closing the page without a question, until this is settled. */
export const busyWhile = <Work extends Promise<unknown>>(work: Work) => work
