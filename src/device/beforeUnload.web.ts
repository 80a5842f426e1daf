import {addUnsavedWork, unsavedWork} from './unsavedWork'

const preventUnload = (event: BeforeUnloadEvent) => event.preventDefault()

/**
 * Makes the browser ask before the page is closed or reloaded, until the returned function is called. Also lists the
 * unsaved work for the app's own warning before the user signs out.
 */
export function blockUnload(description?: string) {
  const removeWork = addUnsavedWork(description)
  addEventListener('beforeunload', preventUnload)
  return () => {
    removeWork()
    // Removes the listener when it isn't needed, since it keeps pages out of the browser's back/forward cache.
    if (unsavedWork().length === 0) removeEventListener('beforeunload', preventUnload)
  }
}

/** Leaves the page without the browser's question. For intended reloads, and for links that open another program. */
export function leaveWithoutPrompt(leave: () => void) {
  removeEventListener('beforeunload', preventUnload)
  leave()
  setTimeout(() => {
    if (unsavedWork().length > 0) addEventListener('beforeunload', preventUnload)
  }, 1000)
}
