import {addUnsavedWork, unsavedWork} from './unsavedWork'

const ask = (event: BeforeUnloadEvent) => event.preventDefault()

/** Makes the browser ask before the page is closed or reloaded, until the returned function is called. */
export function blockUnload(what?: string) {
  const end = addUnsavedWork(what)
  addEventListener('beforeunload', ask)
  return () => {
    end()
    // Pages with this listener can't use the browser's back/forward cache.
    if (unsavedWork().length === 0) removeEventListener('beforeunload', ask)
  }
}

/** Leaves the page without the browser's question. For intended reloads, and for links that open another program. */
export function leaveWithoutPrompt(go: () => void) {
  removeEventListener('beforeunload', ask)
  go()
  setTimeout(() => {
    if (unsavedWork().length > 0) addEventListener('beforeunload', ask)
  }, 1000)
}
