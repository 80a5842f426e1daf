import {blockUnload} from './beforeUnload'

/** Makes the browser ask before the page is closed, until the promise settles. */
export function blockUnloadWhile<Work extends Promise<unknown>>(work: Work, what?: string) {
  const end = blockUnload(what)
  work.then(end, end)
  return work
}
