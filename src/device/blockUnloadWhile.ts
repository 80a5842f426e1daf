import {blockUnload} from './beforeUnload'

/** Makes the browser ask before the page is closed, until the promise settles. */
export function blockUnloadWhile<Work extends Promise<unknown>>(work: Work, description?: string) {
  const unblock = blockUnload(description)
  work.then(unblock, unblock)
  return work
}
