import {askBeforeClosing} from './leaving'

/** Makes the browser ask before the page is closed, until the promise settles. */
export function busyWhile<Work extends Promise<unknown>>(work: Work, what?: string) {
  const end = askBeforeClosing(what)
  work.then(end, end)
  return work
}
