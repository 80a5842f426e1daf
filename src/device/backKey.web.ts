/** The newest listener is last, and is called first. */
const listeners: (() => boolean)[] = []

/**
 * Listens to Escape and the browser's Back button, which replace a phone's back key. If `onPress` returns true, older
 * listeners don't get the event. Returns the function that stops listening.
 */
export function listenToBackKey(onPress: () => boolean) {
  listeners.push(onPress)
  return () => void listeners.splice(listeners.indexOf(onPress), 1)
}

// Escape closes an open dialog first: React Native's dialogs listen on the document, which gets the event before the
// window does, and they stop it there.
addEventListener('keyup', ({key}) => {
  if (key === 'Escape') pressBackKey()
})

/** Returns whether a listener handled the key. */
export const pressBackKey = () => listeners.toReversed().some(listener => listener())
