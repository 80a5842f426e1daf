import {beginWork, unfinishedWorks} from './unfinished'

const ask = (event: BeforeUnloadEvent) => event.preventDefault()

/** Makes the browser ask before the page is closed or reloaded, until the returned function is called. */
export function askBeforeClosing(what?: string) {
  const end = beginWork(what)
  addEventListener('beforeunload', ask)
  return () => {
    end()
    // Pages with this listener can't use the browser's back/forward cache.
    if (unfinishedWorks().length === 0) removeEventListener('beforeunload', ask)
  }
}

/** Leaves the page without the browser's question. For intended reloads, and for links that open another program. */
export function leaveUnasked(go: () => void) {
  removeEventListener('beforeunload', ask)
  go()
  setTimeout(() => {
    if (unfinishedWorks().length > 0) addEventListener('beforeunload', ask)
  }, 1000)
}
