import {blockUnload} from './beforeUnload'

/**
 * Until the promise settles, the browser asks before the page is closed, and users are warned before they sign out.
 * `description` names the unsaved work in the warning before a sign-out.
 */
export function blockUnloadWhile<Work extends Promise<unknown>>(work: Work, description?: string) {
  const unblock = blockUnload(description)
  work.then(unblock, unblock)
  return work
}
