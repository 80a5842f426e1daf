import {askBeforeClosing} from './leaving'

/** Keeps a browser from closing the page without a question, until this is settled. */
export function busyWhile<Work extends Promise<unknown>>(work: Work, what?: string) {
  const end = askBeforeClosing(what)
  work.then(end, end)
  return work
}
