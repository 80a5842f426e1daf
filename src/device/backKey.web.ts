/** The newest last, which is asked first. */
const listeners: (() => boolean)[] = []

/** In a browser, Escape and the Back button take the place of a phone's back key. */
export function listenToBackKey(answer: () => boolean) {
  listeners.push(answer)
  return () => void listeners.splice(listeners.indexOf(answer), 1)
}

// Dialogs listen at the document, which comes before the window, and stop the event there.
addEventListener('keyup', ({key}) => {
  if (key === 'Escape') pressBackKey()
})

/** Tells whether a listener took the key. */
export const pressBackKey = () => listeners.toReversed().some(answer => answer())
