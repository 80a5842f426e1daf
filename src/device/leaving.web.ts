import {beginWork, unfinishedWorks} from './unfinished'

const ask = (event: BeforeUnloadEvent) => event.preventDefault()

/** The browser asks before the page is closed or reloaded, until the returned function is called. */
export function askBeforeClosing(what?: string) {
  const end = beginWork(what)
  addEventListener('beforeunload', ask)
  return () => {
    end()
    // Without a listener the browser can keep the page for its Back button.
    if (unfinishedWorks().length === 0) removeEventListener('beforeunload', ask)
  }
}

/** Leaves the page without asking: the person wants that, or another program opens the address and the page stays. */
export function leaveUnasked(go: () => void) {
  removeEventListener('beforeunload', ask)
  go()
  setTimeout(() => {
    if (unfinishedWorks().length > 0) addEventListener('beforeunload', ask)
  }, 1000)
}
