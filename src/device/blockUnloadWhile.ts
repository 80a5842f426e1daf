import {blockUnload} from './beforeUnload'

/**
 * Until the promise settles, the browser asks before the page is closed. The app also warns before the user signs out:
 * `description` names the unsaved work there.
 */
export function blockUnloadWhile<Work extends Promise<unknown>>(work: Work, description?: string) {
  const unblock = blockUnload(description)
  work.then(unblock, unblock)
  return work
}
