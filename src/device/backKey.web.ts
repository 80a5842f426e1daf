/** The newest listener is last, and is called first. */
const listeners: (() => boolean)[] = []

/** In browsers, Escape and the Back button replace a phone's back key. */
export function listenToBackKey(onPress: () => boolean) {
  listeners.push(onPress)
  return () => void listeners.splice(listeners.indexOf(onPress), 1)
}

// Dialogs listen on the document, which gets the event before the window, and stop its propagation.
addEventListener('keyup', ({key}) => {
  if (key === 'Escape') pressBackKey()
})

/** Returns whether a listener handled the key. */
export const pressBackKey = () => listeners.toReversed().some(listener => listener())
